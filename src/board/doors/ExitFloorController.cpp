#include "board/doors/ExitFloorController.h"

#include "app/events/GameEventDispatcher.h"
#include "engine/animation/AnimationPlayer.h"
#include "heroes/HeroBase.h"

namespace N_game {
namespace {

const engine::Registered<ExitFloorController> registered{"ExitFloorController"};

}  // namespace

void ExitFloorController::describe(engine::Describe<ExitFloorController>& type) {
  type.base<engine::Component>().required("floorCushions", &ExitFloorController::_floorCushions);
}

void ExitFloorController::onCreated() {
  object().get<EnginePhysicsObject>()->addCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&ExitFloorController::onCollision>(this));
}

void ExitFloorController::bringInNextCushion() {
  if (_lastCushionToEnter >= static_cast<int>(_floorCushions.size())) return;
  _floorCushions[_lastCushionToEnter++]->play("floor-cushion-enter");
}

void ExitFloorController::onCollision(const CollisionInfo& collision) {
  if (_isIgnoringCollisions || !collision.other) return;
  if (!collision.other->object().getInParents<HeroBase>()) return;
  const auto distance = [&](const engine::Ref<engine::AnimationPlayer>& cushion) {
    return glm::distance(cushion->object().worldPosition(), collision.contact.position);
  };
  const auto nearest =
      std::min_element(_floorCushions.begin(), _floorCushions.end(),
                       [&](const auto& a, const auto& b) { return distance(a) < distance(b); });
  if (nearest == _floorCushions.end()) return;
  (*nearest)->stop();  // it pops anew
  (*nearest)->play("floor-cushion-pop");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ExitCushionHit);
}

}  // namespace N_game
