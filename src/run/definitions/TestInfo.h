#pragma once

#include "heroes/E_Hero.h"
#include "run/dialogs/DialogFilter.h"
#include "run/profile/E_Relic.h"
#include "run/profile/E_RunType.h"

namespace engine {
template <class T>
class Describe;
class Reader;
class Value;
}  // namespace engine

namespace N_game {

class Ability;
class BonusProperty;
class Challenge;
class ItemDefinition;
class NodeDefinition;
class PegDefinition;
class RunParameters;

// Describes a run to try something out: one that begins on a certain board, or without a node one
// from its first room.
struct TestInfo {
  static void describe(engine::Describe<TestInfo>&);
  void check(const engine::Value& where) const;

  struct StartingAbility {
    static void describe(engine::Describe<StartingAbility>&);

    const Ability* ability = nullptr;
    int level = 0;
    std::vector<const BonusProperty*> bonusProperties;
  };
  struct StartingItem {
    static void describe(engine::Describe<StartingItem>&);

    const ItemDefinition* definition = nullptr;
    int level = 0;
    std::vector<const BonusProperty*> bonusProperties;
  };

  // Called as in the code or as in the play: "QuickShot" or "ImpatientBow".
  struct WornRelic {
    static constexpr const char* told = "E_Relic or RelicDefinition asset";
    void read(const engine::Value&, engine::Reader&);

    E_Relic relic = E_Relic::INVALID;
  };

  E_Hero heroType = E_Hero::EH_Warrior;
  E_RunType runType = E_RunType::Normal;  // puzzles bring their own hero
  const RunParameters* runParamsOverride = nullptr;
  const NodeDefinition* node = nullptr;
  std::string boardSceneId;  // empty: any of the node's
  int depth = 1;
  int worldIndex = 0;
  int roomIndex = 1;
  bool treatAsChaos = false;
  std::vector<const Challenge*> challenges;
  std::string dialogId;
  std::vector<DialogFilter> runDialogFilters;
  std::vector<const PegDefinition*> randomPotionOverrides;  // the run's potions
  std::vector<StartingAbility> startingAbilities;
  std::vector<StartingItem> startingItems;
  std::vector<const ItemDefinition*> startingTrinkets;
  std::vector<WornRelic> activeRelics;
  bool hasSeasonalRules = false;  // of today; set by TestHelper
};

}  // namespace N_game
