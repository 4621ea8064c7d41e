#pragma once

#include "engine/data/Describe.h"
#include "run/dialogs/DialogFilter.h"
#include "run/map/NodeObjectives.h"
#include "run/map/SceneNames.h"
#include "services/achievements/GameAchievements.h"

namespace engine {
class SoundClip;
class Template;
}  // namespace engine

namespace N_game {

class LootTableDefinition;
class RuleDefinition;

// A kind of room: the boards and backgrounds that it may be played on, and what it holds.
class NodeDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<NodeDefinition>&);

  const std::vector<std::string>& backgroundsOf(int world) const;
  // One of the kinds that it may hold, by name.
  const PegDefinition* getPegDefinition(std::string_view pegName, int world) const;
  bool containsPeg(std::string_view pegName, int world) const {
    return getPegDefinition(pegName, world);
  }

  const engine::SoundClip* musicClip = nullptr;
  GameAchievements::E_NodeCompleteAchievement nodeCompleteAchievement =
      GameAchievements::E_NodeCompleteAchievement::None;
  std::vector<SceneNames> backgroundSceneDefintion;  // by world
  SceneNames boardSceneIds;
  std::string specialFloorID;
  std::vector<ObjectiveGroup> objectiveGroups;
  std::vector<const NodeObjectiveGroupDefinition*> objectiveGroupsPerWorld;  // before the others
  const NodePotSetDefinition* potSetDefintion = nullptr;
  const LootTableDefinition* lootTableDefinition = nullptr;

  // The dialog before an elite room, by hero. "NoSetup" is for when no dialog has led up to it.
  std::string eliteIntroDialogID;  // the warrior's
  std::string eliteIntroDialogIDRogue;
  std::string eliteIntroDialogIDWizard;
  std::string eliteIntroDialogIDDryad;
  std::string eliteIntroDialogIDWarrior_NoSetup;
  std::string eliteIntroDialogIDRogue_NoSetup;
  std::string eliteIntroDialogIDWizard_NoSetup;
  std::string eliteIntroDialogIDDryad_NoSetup;
  DialogFilter elitePrecludeFilter;

  const engine::Template* exitPrefabOverride = nullptr;  // of the door to it at a world's end
  const engine::Template* mapDisplayPrefab = nullptr;    // on the map, likewise
  const RuleDefinition* roomRules = nullptr;             // active while the room is played
};

}  // namespace N_game
