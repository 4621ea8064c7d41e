#include "heroes/actions/actors/ApplyBuffAction.h"

#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/pegs/PegState.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

const engine::Registered<ApplyBuffAction> registered{"ApplyBuffAction"};

bool canHaveBuffs(const BoardActor& actor) {
  const PegState* peg = actor.peg();
  return peg ? peg->definition()->canHaveBuffsApplied && peg->health() > 0
             : actor.hero() != nullptr;
}

}  // namespace

void ApplyBuffAction::describe(engine::Describe<ApplyBuffAction>& type) {
  using Self = ApplyBuffAction;
  type.base<ActorAction>()
      .required("definition", &Self::_definition)
      .field("stackSource", &Self::_stackSource)
      .field("stackCount", &Self::_stackCount)
      .field("stackCountStat", &Self::_stackCountStat)
      .field("stackCountContextEntry", &Self::_stackCountContextEntry);
}

void ApplyBuffAction::act(const Roles& roles, BoardEventContext& context) const {
  if (!canHaveBuffs(roles.target)) return;
  BuffMan::applyBuff(_definition, _definition->name(), roles.instigator, roles.source,
                     &roles.target, roles.level, countStacks(roles, context));
}

int ApplyBuffAction::countStacks(const Roles& roles, const BoardEventContext& context) const {
  switch (_stackSource) {
    case E_StackCountSource::UseInt:
      return _stackCount;
    case E_StackCountSource::UseStat:
      return static_cast<int>(_stackCountStat.getValue(roles.level));
    case E_StackCountSource::UseContextEntry:
      return context.get<int>(_stackCountContextEntry).value_or(0);
    case E_StackCountSource::UseSourceAttackValue: {
      const PegState* peg = roles.source ? roles.source->peg() : nullptr;
      return peg ? static_cast<int>(peg->getStatValue(Stat::E_Type::AttackPower)) : 0;
    }
  }
  return 0;
}

void ApplyBuffAction::getStats(std::vector<const Stat*>& stats) const {
  stats.push_back(&_stackCountStat);
  _definition->getStats(stats);
}

}  // namespace N_game
