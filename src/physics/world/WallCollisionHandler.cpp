#include "physics/world/WallCollisionHandler.h"

#include "board/Game.h"
#include "engine/objects/SceneObject.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<WallCollisionHandler> registered{"WallCollisionHandler"};

}  // namespace

void WallCollisionHandler::describe(engine::Describe<WallCollisionHandler>& type) {
  using Self = WallCollisionHandler;
  type.base<engine::Component>()
      .field("transferFactor", &Self::transferFactor)
      .field("lowerBoundAllowablePctChange", &Self::lowerBoundAllowablePctChange)
      .field("transferFactorNoGravity", &Self::transferFactorNoGravity)
      .field("lowerBoundAllowablePctChangeNoGravity", &Self::lowerBoundAllowablePctChangeNoGravity);
}

void WallCollisionHandler::onCreated() {
  const bool isMassFixed = RuleMan::any(&RuleDefinition::disableModifyMass);
  _transferFactor = isMassFixed ? transferFactorNoGravity : transferFactor;
  _lowerBoundAllowedByPctChange =
      isMassFixed ? lowerBoundAllowablePctChangeNoGravity : lowerBoundAllowablePctChange;

  _physics = object().get<EnginePhysicsObject>();
  if (!_physics) return;
  _physics->addOnEnterListener(listener());
  _physics->addSkippedCollisionListener(listener());
}

void WallCollisionHandler::onDestroyed() {
  if (!_physics) return;
  _physics->removeOnEnterListener(listener());
  _physics->removeSkippedCollisionListener(listener());
}

void WallCollisionHandler::onFrame(float) {
  if (!_wallLeft && Game::hasSingleton()) findWalls();
  _lastVel = _physics ? _physics->getLinearVelocity() : engine::Vec3(0);
}

void WallCollisionHandler::findWalls() {
  for (const auto& wall : Game::getDefaultPhysicsObjects()) {
    if (!wall) continue;
    const std::string& name = wall->object().name();
    if (name.find("wall_left") != name.npos) {
      _wallLeft = wall;
    } else if (name.find("wall_right") != name.npos) {
      _wallRight = wall;
    } else if (name.find("wall_top") != name.npos) {
      _wallTop = wall;
    }
  }
}

bool WallCollisionHandler::isWall(const EnginePhysicsObject* object) const {
  return object && (_wallLeft == object || _wallRight == object || _wallTop == object);
}

// A speed that did not turn round, or lost too much by turning.
bool WallCollisionHandler::isWeak(float now, float before) const {
  const bool hasTurned = (now >= 0) != (before >= 0);
  return !hasTurned || std::abs(now) / std::abs(before) < _lowerBoundAllowedByPctChange;
}

void WallCollisionHandler::onCollisionEnter(const CollisionInfo& collision) {
  const EnginePhysicsObject* wall = collision.other.get();
  if (!isWall(wall)) return;
  const engine::Vec3 velocity = _physics->getLinearVelocity();
  engine::Vec3 mended = velocity;
  if (_wallTop == wall) {
    if (isWeak(velocity.y, _lastVel.y)) mended.y = -_transferFactor * _lastVel.y;
  } else if (isWeak(velocity.x, _lastVel.x)) {
    mended.x = -_transferFactor * _lastVel.x;
  }
  // The mended speed must lead away from the wall faster than this one. It wouldn't if a peg has
  // turned the hero round since the last frame, or a push away from the wall is just freeing him.
  const bool leavesFaster = glm::dot(mended - velocity, collision.contact.normal) >= 0;
  if (mended != velocity && leavesFaster) _physics->setLinearVelocity(mended);
}

}  // namespace N_game
