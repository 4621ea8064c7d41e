#include "heroes/buffs/BuffDefinition.h"

#include "app/ListEx.h"
#include "engine/objects/Template.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

const engine::Registered<BuffDefinition> registered{"BuffDefinition"};

}  // namespace

void BuffDefinition::describe(engine::Describe<BuffDefinition>& type) {
  using Self = BuffDefinition;
  type.base<engine::Asset>()
      .field("parentBuffDefinition", &Self::parentBuffDefinition)
      .field("alwaysTriggerParentBuffActions", &Self::alwaysTriggerParentBuffActions)
      .field("types", &Self::types)
      .field("blocksAbilities", &Self::blocksAbilities)
      .field("durationInRounds", &Self::durationInRounds)
      .field("destructionEvent", &Self::destructionEvent)
      .field("stackingBehavior", &Self::stackingBehavior)
      .field("maxStackCount", &Self::maxStackCount)
      .field("durationVisualEffect", &Self::durationVisualEffect)
      .field("onApplyActions", &Self::onApplyActions)
      .field("onApplyPerStackActions", &Self::onApplyPerStackActions)
      .field("onRemoveActions", &Self::onRemoveActions)
      .field("onRemovePerStackActions", &Self::onRemovePerStackActions)
      .field("onRoundBeginningActions", &Self::onRoundBeginningActions)
      .field("onRoundEndingActions", &Self::onRoundEndingActions);
}

bool BuffDefinition::hasType(E_Type type) const {
  return N_extensions::ListEx::Contains(types, type);
}

void BuffDefinition::getStats(std::vector<const Stat*>& stats) const {
  // A buff whose own actions apply it again comes by here twice.
  if (N_extensions::ListEx::Contains(stats, &durationInRounds)) return;
  if (parentBuffDefinition) parentBuffDefinition->getStats(stats);
  stats.push_back(&durationInRounds);
  stats.push_back(&maxStackCount);
  for (const Actions* list :
       {&onApplyActions, &onApplyPerStackActions, &onRemoveActions, &onRemovePerStackActions,
        &onRoundBeginningActions, &onRoundEndingActions}) {
    for (const Action* action : *list) {
      if (action) action->getStats(stats);
    }
  }
}

}  // namespace N_game
