#pragma once

#include <string>
#include <vector>

#include "engine/data/Asset.h"

namespace engine {
template <class T>
class Describe;
}

namespace N_game {

class Ability;
class HeroState;
class ItemDefinition;

// Finds that make more of one another. Whoever comes upon one is told of the others.
class Ensemble final : public engine::Asset {
 public:
  static void describe(engine::Describe<Ensemble>&);

  struct Partner {
    std::string name;  // as the player knows it
    bool isCarried = false;
  };
  // What a find goes with that this hero can have; what the hero carries comes first.
  static std::vector<Partner> partnersOf(const engine::Asset& find, const HeroState& hero);
  static bool isAwaited(const engine::Asset& find, const HeroState& hero);  // by what is carried

 private:
  bool has(const engine::Asset& find) const;

  std::vector<const ItemDefinition*> _items;
  std::vector<const Ability*> _abilities;
};

}  // namespace N_game
