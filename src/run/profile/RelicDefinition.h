#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Describe.h"
#include "heroes/E_Hero.h"
#include "run/profile/E_Relic.h"

namespace engine {
class Template;
}

namespace N_game {

class RuleDefinition;

// Relics of one pool are counted together, as for achievements.
ENGINE_ENUM(E_RelicPool, int, Shipping, Update1, Update4_Encore)

// A relic: rules that the player may switch on for harder runs.
class RelicDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<RelicDefinition>&);

  std::string playerFacingName() const;
  std::string playerFacingDescription() const;
  std::string lockedText() const;  // how it is earned

  // In the order of E_Relic.
  template <class Visitor>
  static void forEachActiveRelic(const Visitor& visitor);

  // A bit for each active relic: the first eleven, and those after them.
  static int constructActiveOriginalRelicMask();
  static std::uint32_t constructActiveExtendedRelicMask();

  // True for the run that earns the relic: that run has the same rules already.
  bool isLeftOutOf(E_Hero hero, int encoreRank) const;

  std::string iconString;               // "<q=...>", before its name
  std::string largeIconString() const;  // with finer lines, to be shown large
  const engine::Template* prefabForUIDisplay = nullptr;
  std::vector<const RuleDefinition*> ruleDefinitions;
  E_RelicPool relicPool = E_RelicPool::Shipping;
  bool isUnlockedByRunCompletion = false;
  E_Hero requiredHeroForUnlock = E_Hero::EH_INVALID;  // any
  int requiredEncoreRankForUnlock = 0;                // any
  bool ignoreOnRequiredHeroAndRank = false;           // in the run that earns it

 private:
  static std::vector<const RelicDefinition*> active();
  void check(const engine::Value& where) const;

  TextId _playerFacingName;         // in the game table
  TextId _playerFacingDescription;  // each "^" stands for one of the figures
  TextId _lockedTextID;  // in the scene table; "^" is the goal, the next one what is reached
  std::vector<std::string> _figures;  // fields of its rules
  bool _showsPercent = false;
};

template <class Visitor>
void RelicDefinition::forEachActiveRelic(const Visitor& visitor) {
  for (const RelicDefinition* relic : active()) visitor(*relic);
}

}  // namespace N_game
