#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Describe.h"
#include "heroes/E_Hero.h"
#include "run/profile/E_Relic.h"

namespace engine {
class Picture;
class Template;
}  // namespace engine

namespace N_game {

class Ability;
class ItemDefinition;
class MapGenerationParameters;
class PegDefinition;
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

// A line that says what is different in a run: a text, with figures of the run's rules or the names
// of pegs for its "^", or a relic that it is like.
struct RuleStringData {
  static void describe(engine::Describe<RuleStringData>&);

  TextId stringID;  // in the scene table
  E_Relic relic = E_Relic::INVALID;
  std::vector<std::string> figures;
  std::vector<const PegDefinition*> pegDefinitions;
};

// What a kind of run fixes in advance.
class RunParameters final : public engine::Asset {
 public:
  static void describe(engine::Describe<RunParameters>&);

  std::vector<std::string> getRuleStrings() const;
  std::string getEncoreRankName() const;
  bool isPuzzle() const;  // one board shows its rule, the next is the last

  int seedOverride = 0;     // 0: none
  int difficultyLevel = 0;  // 1 to 3 stars
  TextId encoreRankNameID;
  int encoreRank = 0;
  E_Hero startingHero = E_Hero::EH_Warrior;
  StartingHeroLoadout startingHeroLoadout;
  std::vector<RuleStringData> ruleStringDatas;
  const engine::Picture* poster = nullptr;    // that announces it
  const engine::Template* onBoard = nullptr;  // stands on each of its boards
  const MapGenerationParameters* mapGenParams = nullptr;
  std::vector<const RuleDefinition*> rules;

 private:
  void check(const engine::Value& where) const;
};

}  // namespace N_game
