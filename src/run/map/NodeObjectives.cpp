#include "run/map/NodeObjectives.h"

#include "board/pegs/PegDefinition.h"

namespace N_game {
namespace {

const engine::Registered<NodeObjectiveGroupDefinition> registered{"NodeObjectiveGroupDefinition"};
const engine::Registered<NodePotSetDefinition> registered{"NodePotSetDefinition"};

}  // namespace

void ObjectiveGroup::Objective::describe(engine::Describe<Objective>& type) {
  type.required("definition", &Objective::definition).field("count", &Objective::count);
}

void ObjectiveGroup::describe(engine::Describe<ObjectiveGroup>& type) {
  using Self = ObjectiveGroup;
  type.required("objectives", &Self::objectives)
      .field("weight", &Self::weight)
      .field("cost", &Self::cost)
      .field("minDepth", &Self::minDepth)
      .field("maxInstanceCount", &Self::maxInstanceCount)
      .field("isGuaranteedFTUEMonster", &Self::isGuaranteedFTUEMonster);
}

void NodeObjectiveGroupDefinition::describe(engine::Describe<NodeObjectiveGroupDefinition>& type) {
  type.base<engine::Asset>().required("objectiveGroups",
                                      &NodeObjectiveGroupDefinition::objectiveGroups);
}

void TreasurePotSetData::describe(engine::Describe<TreasurePotSetData>& type) {
  using Self = TreasurePotSetData;
  type.required("percentChance", &Self::percentChance)
      .required("pegDefinitions", &Self::pegDefinitions)
      .field("cost", &Self::cost);
}

void WorldPotSets::describe(engine::Describe<WorldPotSets>& type) {
  using Self = WorldPotSets;
  type.field("healthDefinitions", &Self::healthDefinitions)
      .field("healthCost", &Self::healthCost)
      .field("manaDefinitions", &Self::manaDefinitions)
      .field("manaCost", &Self::manaCost)
      .field("fillerDefinitions", &Self::fillerDefinitions)
      .field("treasurePointsAvailable", &Self::treasurePointsAvailable)
      .field("treasurePotSets", &Self::treasurePotSets);
}

void NodePotSetDefinition::describe(engine::Describe<NodePotSetDefinition>& type) {
  type.base<engine::Asset>().required("potSetsPerWorld", &NodePotSetDefinition::potSetsPerWorld);
}

}  // namespace N_game
