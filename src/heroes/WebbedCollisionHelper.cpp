#include "heroes/WebbedCollisionHelper.h"

#include "board/ObjectMan.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<WebbedCollisionHelper> registered{"WebbedCollisionHelper"};

}  // namespace

void WebbedCollisionHelper::describe(engine::Describe<WebbedCollisionHelper>& type) {
  type.base<engine::Component>()
      .required("delayTime", &WebbedCollisionHelper::_delayTime)
      .required("webbedBuffDefinition", &WebbedCollisionHelper::_webbedBuffDefinition);
}

void WebbedCollisionHelper::onCreated() {
  _physics = object().get<EnginePhysicsObject>();
  if (!_physics) return;
  _physics->addOnEnterListener(
      EnginePhysicsObject::OnEnterDelegate::to<&WebbedCollisionHelper::onEnter>(this));
}

void WebbedCollisionHelper::onDestroyed() {
  if (!_physics) return;
  _physics->removeOnEnterListener(
      EnginePhysicsObject::OnEnterDelegate::to<&WebbedCollisionHelper::onEnter>(this));
}

bool WebbedCollisionHelper::hasWebbedBuff() const {
  return BuffMan::getStacksOnTarget(ObjectMan::getHeroActor(), _webbedBuffDefinition, "") > 0;
}

void WebbedCollisionHelper::onEnter(const CollisionInfo& collision) {
  if (_delayTimer > 0 || !hasWebbedBuff()) return;
  if (!RuleMan::any(&RuleDefinition::disableWebbedVelocityEffect) && collision.mine) {
    collision.mine->resetVelocity();
  }
  _delayTimer = _delayTime;
}

}  // namespace N_game
