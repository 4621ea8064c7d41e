#pragma once

#include "engine/data/Asset.h"

namespace engine {
class Content;
template <class T>
class Describe;
}  // namespace engine

namespace N_game {

class Ability;
class Challenge;
class PegDefinition;

// What simulated players have understood of the play.
class PlayerWits final : public engine::Asset {
 public:
  static void describe(engine::Describe<PlayerWits>&);
  static const PlayerWits& ofThisGame();

  std::vector<const PegDefinition*> healing;         // worth it for whoever is hurt
  std::vector<const PegDefinition*> refreshing;      // for whoever lacks mana
  std::vector<const PegDefinition*> guardsOfBosses;  // have to go first
  std::vector<const Ability*>
      skillsThatSaveAShot;  // lead up or elsewhere: for who is about to land
  std::vector<const Challenge*> daresWithoutSkills;
};

}  // namespace N_game
