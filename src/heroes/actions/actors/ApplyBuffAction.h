#pragma once

#include "heroes/actions/ActorAction.h"
#include "heroes/stats/Stat.h"

namespace N_game {

class BuffDefinition;

// Lays stacks of a buff on the target: the hero, or a peg that can have buffs and still stands.
class ApplyBuffAction final : public ActorAction {
 public:
  ENGINE_MEMBER_ENUM(E_StackCountSource, int, UseInt, UseStat, UseContextEntry,
                     UseSourceAttackValue)

  static void describe(engine::Describe<ApplyBuffAction>&);

  const BuffDefinition* definition() const { return _definition; }
  void getStats(std::vector<const Stat*>& stats) const override;

 private:
  void act(const Roles& roles, BoardEventContext& context) const override;
  int countStacks(const Roles& roles, const BoardEventContext& context) const;

  const BuffDefinition* _definition = nullptr;
  E_StackCountSource _stackSource = E_StackCountSource::UseInt;
  int _stackCount = 1;
  Stat _stackCountStat;
  ContextKey _stackCountContextEntry;
};

}  // namespace N_game
