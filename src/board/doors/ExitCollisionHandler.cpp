#include "board/doors/ExitCollisionHandler.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/doors/ExitFloorController.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroBase.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<ExitCollisionHandler> registered{"ExitCollisionHandler"};

}  // namespace

void ExitCollisionHandler::describe(engine::Describe<ExitCollisionHandler>& type) {
  type.base<engine::Component>()
      .field("exitSound", &ExitCollisionHandler::_exitSound)
      .field("particle", &ExitCollisionHandler::_particle);
}

void ExitCollisionHandler::onCreated() {
  object().get<EnginePhysicsObject>()->addCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&ExitCollisionHandler::onCollision>(this));
}

void ExitCollisionHandler::initialize(MapRoom::E_Exit exit, ExitFloorController* floorController) {
  _exit = exit;
  _floorController = floorController;
}

void ExitCollisionHandler::onCollision(const CollisionInfo& collision) {
  if (!collision.other || !collision.other->object().get<HeroBase>()) return;
  if (_floorController->isIgnoringCollisions()) return;  // it touched another exit before
  _floorController->ignoreCollisions();
  _collisionFound = true;
}

// Not in the contact itself: the physics world is at work then.
void ExitCollisionHandler::onFrame(float) {
  if (!_collisionFound) return;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PreHeroReachedExit);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedExit);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ExitSelected, _exit);
  AudioMan::singleton()->playSFXClip(_exitSound, 0.9f, 1.1f);
  if (_particle) {
    engine::current().instantiate(*_particle, object().worldPosition(), engine::noRotation);
  }
  destroy();
}

}  // namespace N_game
