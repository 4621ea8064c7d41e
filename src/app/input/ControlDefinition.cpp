#include "app/input/ControlDefinition.h"

#include <set>

#include "app/input/ControlFrame.h"
#include "engine/objects/Template.h"

namespace N_game {

void ControlDefinition::ActionSet::describe(engine::Describe<ActionSet>& type) {
  type.required("id", &ActionSet::id).field("actionIds", &ActionSet::actionIds);
}

bool ControlDefinition::ActionSet::containsAction(std::string_view actionId) const {
  return std::find(actionIds.begin(), actionIds.end(), actionId) != actionIds.end();
}

void ControlDefinition::describe(engine::Describe<ControlDefinition>& type) {
  type.base<Asset>()
      .field("actionDefinitions", &ControlDefinition::actionDefinitions)
      .field("actionSets", &ControlDefinition::actionSets)
      .field("TouchEnabledPlatforms", &ControlDefinition::TouchEnabledPlatforms)
      .field("touchController", &ControlDefinition::touchController)
      .check<&ControlDefinition::check>();
}
static const engine::Registered<ControlDefinition> registered{"ControlDefinition"};

int ControlDefinition::indexOfAction(std::string_view actionId) const {
  for (std::size_t i = 0; i < actionDefinitions.size(); ++i) {
    if (actionDefinitions[i]->name() == actionId) return static_cast<int>(i);
  }
  return -1;
}

int ControlDefinition::indexOfSet(std::string_view actionSetId) const {
  for (std::size_t i = 0; i < actionSets.size(); ++i) {
    if (actionSets[i].id == actionSetId) return static_cast<int>(i);
  }
  return -1;
}

void ControlDefinition::check(const engine::Value& where) const {
  std::set<const ControlActionDefinition*> known;
  int digitalMappings = 0, analogMappings = 0;
  for (const ControlActionDefinition* action : actionDefinitions) {
    if (!action) where.fail("an action is missing");
    if (!known.insert(action).second) where.fail("the action \"" + action->name() + "\" is twice");
    for (const auto& mapping : action->deviceMappings) {
      ++(mapping.isDigital() ? digitalMappings : analogMappings);
    }
  }
  if (digitalMappings > ControlFrame::C_MAX_DIGITAL_INPUTS ||
      analogMappings > ControlFrame::C_MAX_ANALOG_INPUTS) {
    where.fail("there are more mappings than a frame of input holds");
  }
  for (const ActionSet& set : actionSets) {
    for (const std::string& id : set.actionIds) {
      if (indexOfAction(id) >= 0) continue;
      where.fail("the set \"" + set.id + "\" names the action \"" + id + "\", which is none");
    }
  }
}

}  // namespace N_game
