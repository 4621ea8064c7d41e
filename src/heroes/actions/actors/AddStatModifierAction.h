#pragma once

#include "heroes/actions/ActorAction.h"
#include "heroes/stats/StatModifier.h"

namespace N_game {

// Changes the target's stats. When an item goes, its action also takes the modifiers back.
class AddStatModifierAction final : public ActorAction {
 public:
  static void describe(engine::Describe<AddStatModifierAction>&);

  void triggerRemoval(BoardEventContext& context) const;
  const StatModifier* getModifierForStat(Stat::E_Type type) const;
  void getStats(std::vector<const Stat*>& stats) const override;

 private:
  void act(const Roles& roles, BoardEventContext& context) const override;
  template <class Change>
  void changeStats(const Roles& roles, const Change& change) const;

  std::vector<StatModifier> _modifiers;
  bool _shouldMultiplyByStacks = false;
};

}  // namespace N_game
