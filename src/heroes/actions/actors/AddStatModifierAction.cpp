#include "heroes/actions/actors/AddStatModifierAction.h"

#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/actors/StatChange.h"
#include "heroes/stats/IStatCollection.h"

namespace N_game {
namespace {

const engine::Registered<AddStatModifierAction> registered{"AddStatModifierAction"};

}  // namespace

void AddStatModifierAction::describe(engine::Describe<AddStatModifierAction>& type) {
  using Self = AddStatModifierAction;
  type.base<ActorAction>()
      .required("modifiers", &Self::_modifiers)
      .field("shouldMultiplyByStacks", &Self::_shouldMultiplyByStacks);
}

// Modifiers of stats that the target lacks are left out.
template <class Change>
void AddStatModifierAction::changeStats(const Roles& roles, const Change& change) const {
  IStatCollection* stats = roles.target.statCollection();
  if (!stats) return;
  for (const StatModifier& modifier : _modifiers) {
    Stat* stat = stats->getStat(modifier.value().type());
    if (!stat) continue;
    if (modifier.shouldSkipEventTriggering()) {
      change(*stat, modifier);
    } else {
      changeStat(roles, *stat, [&] { change(*stat, modifier); });
    }
  }
}

void AddStatModifierAction::act(const Roles& roles, BoardEventContext& context) const {
  const auto isBase = context.get<bool>(ContextNamespace::KEY_INCLUDE_IN_BASE_VALUE);
  changeStats(roles, [&](Stat& stat, const StatModifier& modifier) {
    stat.addModifier(_shouldMultiplyByStacks ? modifier.multipliedBy(roles.stacks) : modifier,
                     roles.level, isBase.value_or(modifier.includedInBaseValue()));
  });
}

void AddStatModifierAction::triggerRemoval(BoardEventContext& context) const {
  const std::optional<Roles> roles = findRoles(context);
  if (!roles) return;
  changeStats(*roles, [&](Stat& stat, const StatModifier& modifier) {
    stat.removeModifier(modifier.id(), roles->level);
  });
}

const StatModifier* AddStatModifierAction::getModifierForStat(Stat::E_Type type) const {
  const auto found =
      std::find_if(_modifiers.begin(), _modifiers.end(),
                   [&](const StatModifier& modifier) { return modifier.value().type() == type; });
  return found == _modifiers.end() ? nullptr : &*found;
}

void AddStatModifierAction::getStats(std::vector<const Stat*>& stats) const {
  for (const StatModifier& modifier : _modifiers) stats.push_back(&modifier.value());
}

}  // namespace N_game
