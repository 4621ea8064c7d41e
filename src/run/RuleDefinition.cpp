#include "run/RuleDefinition.h"

#include "heroes/LootTableDefinition.h"
#include "run/NodeDefinition.h"

namespace N_game {
namespace {

const engine::Registered<RuleDefinition> registered{"RuleDefinition"};

}  // namespace

void NodeDefinitionOverrides::describe(engine::Describe<NodeDefinitionOverrides>& type) {
  using Self = NodeDefinitionOverrides;
  type.required("nodeDefToOverride", &Self::nodeDefToOverride)
      .field("newLootTableDef", &Self::newLootTableDef)
      .field("newBoardSceneIDs", &Self::newBoardSceneIDs);
}

void RuleDefinition::describe(engine::Describe<RuleDefinition>& type) {
  using Self = RuleDefinition;
  type.base<engine::Asset>()
      .field("enableWheelOfWoes", &Self::enableWheelOfWoes)
      .field("dieAtZeroHealth", &Self::dieAtZeroHealth)
      .field("endlessModeOn", &Self::endlessModeOn)
      .field("turnLimitToWin", &Self::turnLimitToWin)
      .field("nodeDefDataOverrides", &Self::nodeDefDataOverrides)
      .field("shouldOverrideGravity", &Self::shouldOverrideGravity)
      .field("gravityOverrideValue", &Self::gravityOverrideValue);
}

}  // namespace N_game
