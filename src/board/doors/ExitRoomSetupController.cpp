#include "board/doors/ExitRoomSetupController.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/doors/ExitCollisionHandler.h"
#include "board/doors/ExitFloorController.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<ExitRoomSetupController> registered{"ExitRoomSetupController"};

const MapState& mapState() { return *Profile::singleton()->mapState(); }

const MapRoom* destinationOf(MapRoom::E_Exit exit) {
  return mapState().map().getRoomFor(mapState().currentRoom()->getDestinationFor(exit));
}

// Old saves may name lands and kinds of rooms that have no exit of their own.
template <class Prefabs, class Prefab>
Prefab prefabAt(const Prefabs& prefabs, int index, Prefab otherwise) {
  const bool isThere = index >= 0 && index < static_cast<int>(prefabs.size());
  return isThere ? prefabs[static_cast<std::size_t>(index)] : otherwise;
}

}  // namespace

void ExitRoomSetupController::describe(engine::Describe<ExitRoomSetupController>& type) {
  using Self = ExitRoomSetupController;
  type.base<engine::Component>()
      .required("exitFloorController", &Self::_exitFloorController)
      .required("biomeSpecificExitPrefabs", &Self::_biomeSpecificExitPrefabs)
      .required("specialRoomExitPrefabs", &Self::_specialRoomExitPrefabs)
      .required("worldEndExitPrefabs", &Self::_worldEndExitPrefabs)
      .required("tutorialExitPrefab", &Self::_tutorialExitPrefab)
      .required("dailyPuzzleExitPrefab", &Self::_dailyPuzzleExitPrefab)
      .required("exitAnchors", &Self::_exitAnchors)
      .required("exitAttractorPrefab", &Self::_exitAttractorPrefab)
      .required("animation", &Self::_animation)
      .required("revealClip", &Self::_revealClip)
      .method("bringInExitBucket", &Self::bringInExitBucket)
      .method("bringInNextFloorCushion", &Self::bringInNextFloorCushion)
      .method("completePresentation", &Self::completePresentation)
      .check<&Self::check>();
}

// Without these calls, the player could never leave the board.
void ExitRoomSetupController::check(const engine::Value& where) const {
  for (const char* method :
       {"bringInExitBucket", "bringInNextFloorCushion", "completePresentation"}) {
    if (_revealClip->calls("ExitRoomSetupController", method)) continue;
    where.fail("the clip \"" + _revealClip->name() + "\" must call ExitRoomSetupController." +
               method);
  }
}

void ExitRoomSetupController::onEnabled() {
  using Self = ExitRoomSetupController;
  _events.join<&Self::present>(E_GameEvent::EGE_ExitsRequested, this);
}

void ExitRoomSetupController::onStart() {
  if (Profile::singleton()->isPractising()) {
    return instantiateExit(_tutorialExitPrefab, MapRoom::E_Exit::Middle);
  }
  for (int i = 0; i < exitCount; ++i) {
    const auto exit = static_cast<MapRoom::E_Exit>(i);
    if (mapState().currentRoom()->hasExit(exit)) instantiateExit(prefabOf(exit), exit);
  }
}

ExitRoomSetupController::Prefab ExitRoomSetupController::prefabOf(MapRoom::E_Exit exit) const {
  const Profile& profile = *Profile::singleton();
  const MapRoom& room = *mapState().currentRoom();
  if (room.isWorldEndRoom) return _worldEndExitPrefabs.at(profile.currentWorldIndexModEndless());
  const engine::Vec2 place = room.getDestinationFor(exit);
  const int biome = mapState().map().getBiomeIndexFor(place);
  const Prefab ordinary = prefabAt(_biomeSpecificExitPrefabs, biome, _biomeSpecificExitPrefabs[0]);
  const MapRoom* destination = mapState().map().getRoomFor(place);
  if (!destination || !destination->specialRoomDef) return ordinary;
  const SpecialRoomDefinition& special = *destination->specialRoomDef;
  if (!destination->isWorldEndRoom) {
    return prefabAt(_specialRoomExitPrefabs, static_cast<int>(special.roomType), ordinary);
  }
  if (profile.isPuzzle()) return _dailyPuzzleExitPrefab;
  const bool hasOwn = special.nodeDef && special.nodeDef->exitPrefabOverride;
  return hasOwn ? special.nodeDef->exitPrefabOverride : _dailyPuzzleExitPrefab;
}

// The last boss of all waits in the middle, whichever side the way to it lies.
void ExitRoomSetupController::instantiateExit(Prefab exitPrefab, MapRoom::E_Exit exit) {
  const MapRoom* destination = destinationOf(exit);
  const bool isLastBoss = Profile::singleton()->currentWorldIndexModEndless() == 2 && destination &&
                          destination->isWorldEndRoom;
  const auto anchor = static_cast<std::size_t>(isLastBoss ? MapRoom::E_Exit::Middle : exit);
  engine::SceneObject& object =
      engine::current().instantiate(*exitPrefab, _exitAnchors[anchor].get());
  object.setName(engine::enumName(exit));
  object.getInChildren<ExitCollisionHandler>(true)->initialize(exit, _exitFloorController.get());
  engine::current().instantiate(*_exitAttractorPrefab, &object);
  _exitBucketAnimators[static_cast<std::size_t>(exit)] = object.get<engine::AnimationPlayer>();
}

void ExitRoomSetupController::present() { _animation->play(*_revealClip); }

void ExitRoomSetupController::bringInExitBucket() {
  for (const auto& exit : _exitBucketAnimators) {
    if (exit) exit->play("exit-bucket-enter");
  }
}

void ExitRoomSetupController::bringInNextFloorCushion() {
  _exitFloorController->bringInNextCushion();
}

void ExitRoomSetupController::completePresentation() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ExitsRevealed);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ExitPresentationCompleted);
}

}  // namespace N_game
