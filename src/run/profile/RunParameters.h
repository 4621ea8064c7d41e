#pragma once

#include "engine/data/Describe.h"
#include "heroes/E_Hero.h"

namespace N_game {

class Ability;
class ItemDefinition;
class MapGenerationParameters;
class RuleDefinition;

// What a hero wears and can do when a run begins.
struct StartingHeroLoadout {
  static void describe(engine::Describe<StartingHeroLoadout>&);

  const ItemDefinition* weapon = nullptr;
  int weaponLevel = 0;
  const ItemDefinition* armor = nullptr;
  int armorLevel = 0;
  const Ability* ability1 = nullptr;
  int ability1Level = 0;
  const Ability* ability2 = nullptr;
  int ability2Level = 0;
  const ItemDefinition* trinket = nullptr;
};

// What a kind of run fixes in advance.
class RunParameters final : public engine::Asset {
 public:
  static void describe(engine::Describe<RunParameters>&);

  int seedOverride = 0;  // 0: none
  int difficultyLevel = 0;
  std::string encoreRankNameID;
  int encoreRank = 0;
  E_Hero startingHero = E_Hero::EH_Warrior;
  StartingHeroLoadout startingHeroLoadout;
  const MapGenerationParameters* mapGenParams = nullptr;
  std::vector<const RuleDefinition*> rules;
};

}  // namespace N_game
