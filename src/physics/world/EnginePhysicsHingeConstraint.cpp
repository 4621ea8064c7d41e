#include "physics/world/EnginePhysicsHingeConstraint.h"

#include "engine/data/Describe.h"
#include "engine/objects/SceneObject.h"
#include "engine/system/Log.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

using N_physics::PhysicsConstraint;

const engine::Registered<EnginePhysicsHingeConstraint> registered{"EnginePhysicsHingeConstraint"};

}  // namespace

void EnginePhysicsHingeConstraint::describe(engine::Describe<EnginePhysicsHingeConstraint>& type) {
  using Self = EnginePhysicsHingeConstraint;
  type.base<engine::Component>()
      .frameOrder(engine::FrameOrder::Bodies)
      .field("anchor", &Self::_anchor)
      .field("axis", &Self::_axis)
      .field("other", &Self::_other)
      .field("otherAnchor", &Self::_otherAnchor)
      .field("otherAxis", &Self::_otherAxis)
      .field("lowLimit", &Self::_lowLimit)
      .field("highLimit", &Self::_highLimit)
      .field("biasFactor", &Self::_biasFactor)
      .field("bounceFactor", &Self::_bounceFactor)
      .field("limitSoftness", &Self::_limitSoftness)
      .check<&Self::check>();
}

void EnginePhysicsHingeConstraint::check(const engine::Value& where) const {
  const auto* owner = engine::componentOf<EnginePhysicsObject>(object(), where);
  if (_other == owner) where.fail("a hinge needs two different bodies");
  if (_axis == engine::Vec3(0) || _otherAxis == engine::Vec3(0)) where.fail("an axis has no way");
  if (_lowLimit > _highLimit) where.fail("the lowLimit is above the highLimit");
}

void EnginePhysicsHingeConstraint::onCreated() {
  _owner = object().get<EnginePhysicsObject>();
  if (!_owner) {
    engine::log().error("Failed to find EnginePhysicsObject for HigneConstraint on " +
                        object().name());
    return destroy();
  }
  _isPinnedToWorld = !_other;
  tryCreatePhysics();
}

// When one of the bodies is freed, the hinge goes with it, and is made again only when both are
// there. Pinned to the world in the meantime, it would stay there.
void EnginePhysicsHingeConstraint::tryCreatePhysics() {
  if (_physicsConstraint || !_owner || !_owner->body()) return;
  if (!_isPinnedToWorld && !(_other && _other->body())) return;
  PhysicsConstraint::HingeConstructionInfo info;
  info.objA = _owner->body();
  info.objAAnchor = _anchor;
  info.objAAxis = _axis;
  if (!_isPinnedToWorld) {
    info.objB = _other->body();
    info.objBAnchor = _otherAnchor;
    info.objBAxis = _otherAxis;
  }
  _physicsConstraint = &PhysicsConstraint::getConstraint(
      PhysicsConstraint::createHingeConstraint(info.objA->worldId(), info));
  if (_lowLimit == _highLimit) return;
  _physicsConstraint->setHingeLimit(glm::radians(_lowLimit), glm::radians(_highLimit),
                                    _limitSoftness, _biasFactor, _bounceFactor);
}

void EnginePhysicsHingeConstraint::tryFreePhysics() {
  if (_physicsConstraint) PhysicsConstraint::freeConstraint(*_physicsConstraint);
}

void EnginePhysicsHingeConstraint::fixAnchorsToChildPosition() {
  if (!_other) return;
  _anchor = _other->object().worldPosition() - object().worldPosition();
  _otherAnchor = engine::Vec3(0);
}

void EnginePhysicsHingeConstraint::moveChildToMatchRelativeAnchors() {
  if (!_other) return;
  _other->object().setWorldPosition(object().worldPosition() + _anchor - _otherAnchor);
}

}  // namespace N_game
