#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Describe.h"
#include "heroes/E_Hero.h"
#include "run/profile/E_Relic.h"

namespace N_game {

class RuleDefinition;

// What counts together.
ENGINE_ENUM(E_RelicPool, int, Shipping, Update1, Update4_Encore)

// A relic: rules that the player may switch on for harder runs.
class RelicDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<RelicDefinition>&);

  std::string playerFacingName() const;
  std::string playerFacingDescription() const;

  // A bit for each active relic: the first eleven, and those after them.
  static int constructActiveOriginalRelicMask();
  static std::uint32_t constructActiveExtendedRelicMask();

  // The run that earns it is not made of its rules twice.
  bool isLeftOutOf(E_Hero hero, int encoreRank) const;

  std::string iconString;  // "<q=...>", before its name
  std::vector<const RuleDefinition*> ruleDefinitions;
  E_RelicPool relicPool = E_RelicPool::Shipping;
  bool isUnlockedByRunCompletion = false;
  E_Hero requiredHeroForUnlock = E_Hero::EH_INVALID;  // any
  int requiredEncoreRankForUnlock = 0;                // any
  bool ignoreOnRequiredHeroAndRank = false;           // in the run that earns it

 private:
  TextId _playerFacingName;  // in the game table
  TextId _playerFacingDescription;
};

}  // namespace N_game
