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

  std::vector<const PegDefinition*> healing;         // jars for a hero who is hurt
  std::vector<const PegDefinition*> refreshing;      // jars for a hero who lacks mana
  std::vector<const PegDefinition*> guardsOfBosses;  // have to go first
  std::vector<const Ability*>
      skillsThatSaveAShot;  // take a hero who is about to land up or elsewhere
  std::vector<const Challenge*> daresWithoutSkills;
};

}  // namespace N_game
