#include "monsters/floor/ExitRoomSetupController.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "monsters/floor/ExitCollisionHandler.h"
#include "monsters/floor/ExitFloorController.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<ExitRoomSetupController> registered{"ExitRoomSetupController"};

bool hasExit(const MapRoom& room, MapRoom::E_Exit exit) {
  const bool isMiddle = exit == MapRoom::E_Exit::Middle;
  if (!Profile::singleton()->allPrerunTutorialsCompleteOrOverriden()) return isMiddle;
  return room.hasExit(exit) || (isMiddle && room.isWorldEndRoom);
}

// What the door says of the room behind it; an ordinary one has no sign.
int signOf(const MapRoom* destination) {
  enum Frame { None = -1, Elite, Treasure, WorldEnd };
  if (!destination) return None;
  if (destination->isWorldEndRoom) return WorldEnd;
  if (destination->isTreasureRoom()) return Treasure;
  return destination->specialRoomDef ? Elite : None;
}

}  // namespace

void ExitRoomSetupController::describe(engine::Describe<ExitRoomSetupController>& type) {
  using Self = ExitRoomSetupController;
  type.base<engine::Component>()
      .required("exitFloorController", &Self::_exitFloorController)
      .required("exitPrefab", &Self::_exitPrefab)
      .required("exitAnchors", &Self::_exitAnchors)
      .required("animation", &Self::_animation)
      .required("revealClip", &Self::_revealClip)
      .method("bringInExitBucket", &Self::bringInExitBucket)
      .method("completePresentation", &Self::completePresentation)
      .check<&Self::check>();
}

// The player could never leave the board.
void ExitRoomSetupController::check(const engine::Value& where) const {
  for (const char* method : {"bringInExitBucket", "completePresentation"}) {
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
  const MapState& map = *Profile::singleton()->mapState();
  const MapRoom& room = *map.currentRoom();
  for (int i = 0; i < exitCount; ++i) {
    const auto exit = static_cast<MapRoom::E_Exit>(i);
    if (!hasExit(room, exit)) continue;
    instantiateExit(exit, signOf(map.map().getRoomFor(room.getDestinationFor(exit))));
  }
}

void ExitRoomSetupController::instantiateExit(MapRoom::E_Exit exit, int signFrame) {
  engine::SceneObject& object =
      engine::current().instantiate(*_exitPrefab, _exitAnchors[static_cast<int>(exit)].get());
  object.setName(engine::enumName(exit));
  object.getInChildren<ExitCollisionHandler>()->initialize(exit, signFrame);
  _exitFloorController->addExit(object);
  _exitBucketAnimators.emplace_back(object.get<engine::AnimationPlayer>());
}

void ExitRoomSetupController::present() { _animation->play(*_revealClip); }

void ExitRoomSetupController::bringInExitBucket() {
  for (const auto& exit : _exitBucketAnimators) exit->play("exit-bucket-enter");
}

void ExitRoomSetupController::completePresentation() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ExitsRevealed);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ExitPresentationCompleted);
}

}  // namespace N_game
