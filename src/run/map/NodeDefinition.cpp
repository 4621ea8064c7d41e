#include "run/map/NodeDefinition.h"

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
      .field("roomRules", &Self::roomRules);
}

const std::vector<std::string>& NodeDefinition::backgroundsOf(int world) const {
  static const std::vector<std::string> none;
  const bool isKnown = world >= 0 && world < static_cast<int>(backgroundSceneDefintion.size());
  return isKnown ? backgroundSceneDefintion[world] : none;
}

}  // namespace N_game
