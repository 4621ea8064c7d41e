#include "app/flow/board/RoomChoice.h"

#include "app/ListEx.h"
#include "app/random/MRandom.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegProvisioner.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "engine/system/Random.h"
#include "heroes/HeroState.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogFilter.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

using Nodes = std::vector<const NodeDefinition*>;

const NodeDefinition* pickUnseeded(const Nodes& nodes) {
  if (nodes.empty()) return nullptr;
  return nodes[engine::services().random.range(0, static_cast<int>(nodes.size()))];
}

// Runs that everybody shares draw their elite rooms from the seed and the place on the map. Left
// Mitten's room is left out, since not every player has unlocked it.
const NodeDefinition* pickSeededElite(const Profile& profile) {
  const Nodes& elites = GameParams::definition().eliteRoomsAll;
  if (elites.empty()) return nullptr;
  const std::uint64_t mapSeed =
      Profile::getMapSeed(profile.activeRunDetails()->seed(), profile.currentWorldIndex());
  MRandom random(Profile::getRoomSeed(mapSeed, profile.mapState()->currentPosition()));
  random.SetDebugId("Elite");
  random.Next();
  return elites[random.Range(0, static_cast<int>(elites.size()))];
}

struct Elite {
  const NodeDefinition* node = nullptr;
  bool hasSetUp = false;  // a dialog has prepared the player for it
};

Elite pickElite(Profile& profile) {
  const bool isShared = profile.isPuzzle() ||
                        profile.activeRunType() == E_RunType::WeeklyChallenge ||
                        profile.activeRunHasSeedOverride();
  Nodes& priority = profile.elitePriorityRooms();
  if (isShared) {
    const NodeDefinition* node = pickSeededElite(profile);
    return {node, std::erase(priority, node) > 0};
  }
  if (!priority.empty()) {
    const NodeDefinition* node = pickUnseeded(priority);
    std::erase(priority, node);
    return {node, true};
  }
  Nodes& unused = profile.eliteRoomsFallbacksNotUsed();
  const NodeDefinition* node =
      pickUnseeded(unused.empty() ? GameParams::getEliteRoomsFallback() : unused);
  std::erase(unused, node);
  return {node, false};
}

std::string eliteDialogOf(const NodeDefinition& node, E_Hero hero, bool hasSetUp) {
  const std::string* dialogs[][2] = {
      {&node.eliteIntroDialogIDWarrior_NoSetup, &node.eliteIntroDialogID},
      {&node.eliteIntroDialogIDRogue_NoSetup, &node.eliteIntroDialogIDRogue},
      {&node.eliteIntroDialogIDWizard_NoSetup, &node.eliteIntroDialogIDWizard},
      {&node.eliteIntroDialogIDDryad_NoSetup, &node.eliteIntroDialogIDDryad}};
  const auto index = static_cast<std::size_t>(hero);
  return index < std::size(dialogs) ? *dialogs[index][hasSetUp] : "";
}

const NodeDefinition* chooseEliteNode(SpecialRoomDefinition& room, std::string& dialog) {
  Profile& profile = *Profile::singleton();
  Elite elite{room.nodeDef, true};
  if (!profile.isInBossRoom()) {
    elite = pickElite(profile);
    if (elite.node && !elite.node->elitePrecludeFilter.key.empty()) {
      profile.setRunDialogFilter(elite.node->elitePrecludeFilter);
    }
    room.nodeDef = elite.node;
  }
  if (elite.node) {
    dialog = eliteDialogOf(*elite.node, ObjectMan::getHeroState()->getType(), elite.hasSetUp);
  }
  return elite.node;
}

const NodeDefinition* chooseNextNode(std::string& dialog) {
  Profile& profile = *Profile::singleton();
  MapState& map = *profile.mapState();
  if (const auto* intro = GameParams::getIntroNodeOverrideFor(map.roomIndex() - 1)) return intro;
  std::optional<SpecialRoomDefinition>& special = map.currentRoom()->specialRoomDef;
  if (!special) {
    return GameParams::getNodeForBiome(map.currentBiome(), profile.currentWorldIndexModEndless());
  }
  if (special->roomType != E_SpecialRoomType::Elite) return special->nodeDef;
  return chooseEliteNode(*special, dialog);
}

void exchangeRoomRules(const NodeDefinition* left, const NodeDefinition* entered) {
  RuleMan& rules = *RuleMan::singleton();
  if (left && left->roomRules) rules.removeRule(left->roomRules);
  if (entered && entered->roomRules) rules.addActiveRule(entered->roomRules);
}

const SceneNames& boardScenesOf(const NodeDefinition& node) {
  const auto* others = RuleMan::replacementFor(node, &NodeDefinitionOverrides::newBoardSceneIDs);
  return others ? *others : node.boardSceneIds;
}

// A board that this run has not seen yet, while there is one.
void chooseBoard(const NodeDefinition& node) {
  Profile& profile = *Profile::singleton();
  std::vector<std::string> scenes = boardScenesOf(node);
  const std::shared_ptr<StatefulRandom> random = profile.getRoomDerivedRandom();
  ListEx::Shuffle(scenes, random.get());
  profile.setLastNodeId(node.name());
  if (scenes.empty()) return profile.setLastBoardID("");

  const std::vector<std::string>& used = profile.usedBoardScenes();
  auto picked = std::find_if(scenes.begin(), scenes.end(), [&](const std::string& scene) {
    return !ListEx::Contains(used, scene);
  });
  if (picked == scenes.end()) --picked;
  const auto own = std::find(node.boardSceneIds.begin(), node.boardSceneIds.end(), *picked);
  if (own != node.boardSceneIds.end()) {
    profile.setLastBoardIndex(static_cast<int>(own - node.boardSceneIds.begin()));
  }
  profile.setLastBoardID(*picked);
}

void chooseBackground(const NodeDefinition& node) {
  Profile& profile = *Profile::singleton();
  const auto& backgrounds = node.backgroundsOf(profile.currentWorldIndexModEndless());
  profile.setLastBackgroundIndex(
      engine::services().random.range(0, static_cast<int>(backgrounds.size())));
}

std::string at(const std::vector<std::string>& list, int index) {
  return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : std::string();
}

std::string chosenBackground(const NodeDefinition& node) {
  const Profile& profile = *Profile::singleton();
  return at(node.backgroundsOf(profile.currentWorldIndexModEndless()),
            profile.lastBackgroundIndex());
}

std::string chosenBoard(const NodeDefinition& node) {
  const Profile& profile = *Profile::singleton();
  const std::string& board = profile.lastBoardID();
  return board.empty() ? at(node.boardSceneIds, profile.lastBoardIndex()) : board;
}

// The background, then the board; nothing when one of them is missing.
std::vector<std::string> scenesOf(const NodeDefinition& node) {
  const std::string background = chosenBackground(node);
  const std::string board = chosenBoard(node);
  if (background.empty() || board.empty()) {
    engine::log().error("the room \"" + node.name() + "\" has no board or no background");
    return {};
  }
  std::vector<std::string>& used = Profile::singleton()->usedBoardScenes();
  if (!ListEx::Contains(used, board)) used.push_back(board);
  return {background, board};
}

bool isGone(const std::string& scene, const char* what) {
  if (ListEx::Contains(engine::current().content().sceneNames(), scene)) return false;
  engine::log().error(std::string("the saved ") + what + " \"" + scene +
                      "\" is gone; another is chosen");
  return true;
}

const NodeDefinition* enterNextRoom(GameSetupInfo& info) {
  const NodeDefinition* last = GameParams::getNodeDefinition(Profile::singleton()->lastNodeId());
  const NodeDefinition* next = chooseNextNode(info.dialogOverride);
  exchangeRoomRules(last, next);
  if (!next) return nullptr;
  chooseBoard(*next);
  chooseBackground(*next);
  return next;
}

// A newer version of the game may lack the saved room or board. The run then goes on in another.
const NodeDefinition* returnToRoom(GameSetupInfo& info) {
  const NodeDefinition* node = GameParams::getNodeDefinition(Profile::singleton()->lastNodeId());
  if (!node) {
    info.isSavedBoardGone = true;
    return enterNextRoom(info);
  }
  exchangeRoomRules(nullptr, node);
  if (isGone(chosenBackground(*node), "background")) chooseBackground(*node);
  info.isSavedBoardGone = isGone(chosenBoard(*node), "board");
  info.isLoadingSavedGame = !info.isSavedBoardGone;
  if (info.isSavedBoardGone) chooseBoard(*node);
  return node;
}

}  // namespace

GameSetupInfo chooseRoom(bool isLoadingSavedGame) {
  Profile& profile = *Profile::singleton();
  GameSetupInfo info;
  const NodeDefinition* next = isLoadingSavedGame ? returnToRoom(info) : enterNextRoom(info);
  if (info.isSavedBoardGone) profile.updateCurrentBoardState(Profile::E_BoardState::Normal);
  if (!next) {
    engine::log().error("there is no room to enter");
    return info;
  }
  info.requiredSceneIds = scenesOf(*next);

  const MapRoom& room = *profile.mapState()->currentRoom();
  const bool isChaos =
      room.specialRoomDef && room.specialRoomDef->roomType == E_SpecialRoomType::Chaos;
  info.isTreasureRoom = room.isTreasureRoom();
  info.spawnAllotment = PegProvisioner::getSpawnAllotment(profile.mapState()->roomIndex(),
                                                          profile.activeRunType(), isChaos);
  info.nodeDefinition = next;
  profile.setRunDialogFilter({DialogFilterKeys::NextNode, next->name()});
  return info;
}

}  // namespace N_game
