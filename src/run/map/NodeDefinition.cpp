#include "run/map/NodeDefinition.h"

#include "board/pegs/PegDefinition.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/items/LootTableDefinition.h"
#include "run/rules/RuleDefinition.h"

namespace N_game {
namespace {

const engine::Registered<NodeDefinition> registered{"NodeDefinition"};

}  // namespace

void NodeDefinition::describe(engine::Describe<NodeDefinition>& type) {
  using Self = NodeDefinition;
  type.base<engine::Asset>()
      .field("musicClip", &Self::musicClip)
      .field("nodeCompleteAchievement", &Self::nodeCompleteAchievement)
      .required("backgroundSceneDefintion", &Self::backgroundSceneDefintion)
      .required("boardSceneIds", &Self::boardSceneIds)
      .field("specialFloorID", &Self::specialFloorID)
      .field("objectiveGroups", &Self::objectiveGroups)
      .field("objectiveGroupsPerWorld", &Self::objectiveGroupsPerWorld)
      .field("potSetDefintion", &Self::potSetDefintion)
      .field("lootTableDefinition", &Self::lootTableDefinition)
      .field("eliteIntroDialogID", &Self::eliteIntroDialogID)
      .field("eliteIntroDialogIDRogue", &Self::eliteIntroDialogIDRogue)
      .field("eliteIntroDialogIDWizard", &Self::eliteIntroDialogIDWizard)
      .field("eliteIntroDialogIDDryad", &Self::eliteIntroDialogIDDryad)
      .field("eliteIntroDialogIDWarrior_NoSetup", &Self::eliteIntroDialogIDWarrior_NoSetup)
      .field("eliteIntroDialogIDRogue_NoSetup", &Self::eliteIntroDialogIDRogue_NoSetup)
      .field("eliteIntroDialogIDWizard_NoSetup", &Self::eliteIntroDialogIDWizard_NoSetup)
      .field("eliteIntroDialogIDDryad_NoSetup", &Self::eliteIntroDialogIDDryad_NoSetup)
      .field("elitePrecludeFilter", &Self::elitePrecludeFilter)
      .field("exitPrefabOverride", &Self::exitPrefabOverride)
      .field("mapDisplayPrefab", &Self::mapDisplayPrefab)
      .field("roomRules", &Self::roomRules);
}

const std::vector<std::string>& NodeDefinition::backgroundsOf(int world) const {
  static const std::vector<std::string> none;
  const bool isKnown = world >= 0 && world < static_cast<int>(backgroundSceneDefintion.size());
  return isKnown ? backgroundSceneDefintion[world] : none;
}

const PegDefinition* NodeDefinition::getPegDefinition(std::string_view pegName, int world) const {
  std::vector<const PegDefinition*> kinds;
  const auto add = [&](const auto& more) { kinds.insert(kinds.end(), more.begin(), more.end()); };
  const auto addGroups = [&](const std::vector<ObjectiveGroup>& groups) {
    for (const ObjectiveGroup& group : groups) {
      for (const auto& objective : group.objectives) kinds.push_back(objective.definition);
    }
  };
  if (potSetDefintion && world < static_cast<int>(potSetDefintion->potSetsPerWorld.size())) {
    const WorldPotSets& pots = potSetDefintion->potSetsPerWorld[world];
    add(pots.healthDefinitions);
    add(pots.manaDefinitions);
    add(pots.fillerDefinitions);
  }
  addGroups(objectiveGroups);
  for (const auto* groups : objectiveGroupsPerWorld) addGroups(groups->objectiveGroups);
  const auto found = std::find_if(kinds.begin(), kinds.end(),
                                  [&](const auto* kind) { return kind->name() == pegName; });
  return found == kinds.end() ? nullptr : *found;
}

}  // namespace N_game
