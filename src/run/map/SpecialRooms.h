#pragma once

#include "app/random/MRandom.h"
#include "run/map/Map.h"

namespace N_game {

class MapGenerationParameters;

// Makes elite, treasure and chaos rooms of some of a map's ordinary ones: those that come after a
// drawn number of free rooms. The active rules bring them closer together.
class SpecialRooms {
 public:
  SpecialRooms(Map& map, const MapGenerationParameters& parameters, MRandom& random)
      : _map(map), _parameters(parameters), _random(random) {}

  void place();

 private:
  struct Spacing {
    int smallest, largest;
  };
  static Spacing closer(engine::Vec2 authored, int reduction);
  void placeElites();
  void placeEliteRows();
  void placeTreasures();
  void placeChaos();
  // Every so many free rooms, beginning with `next`.
  template <class CanBe, class Make>
  void spread(int next, Spacing spacing, const CanBe& canBe, const Make& make);

  Map& _map;
  const MapGenerationParameters& _parameters;
  MRandom& _random;
};

}  // namespace N_game
