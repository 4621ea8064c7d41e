#include "monsters/floor/ExitFloorController.h"

#include "heroes/HeroBase.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

const engine::Registered<ExitFloorController> registered{"ExitFloorController"};

constexpr float throwSpeed = 60;  // upward: too low to get past a door

}  // namespace

void ExitFloorController::onCreated() {
  object().get<EnginePhysicsObject>()->addCollisionListener(
      EnginePhysicsObject::CollisionDelegate::to<&ExitFloorController::onCollision>(this));
}

void ExitFloorController::onCollision(const CollisionInfo& collision) {
  if (!collision.other || !collision.other->object().get<HeroBase>() || _exits.empty()) return;
  const float place = collision.other->object().worldPosition().x;
  float way = _exits.front()->worldPosition().x - place;
  for (const auto& exit : _exits) {
    const float other = exit->worldPosition().x - place;
    if (std::abs(other) < std::abs(way)) way = other;
  }
  const float flightTime = 2 * throwSpeed / std::abs(SimParams::gravity().y);
  collision.other->setLinearVelocity({way / flightTime, throwSpeed, 0});
}

}  // namespace N_game
