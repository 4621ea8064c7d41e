#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/floor/CushionController.h"
#include "heroes/actions/ActorAction.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/definitions/SimParams.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// How far above the floor the target is lifted: higher over the open cushion, or it would fall
// through. None when it is high enough.
std::optional<float> floorMargin(const engine::Vec3& place, float radius) {
  constexpr float cushionMargin = 8;  // units above the floor that the cushion needs
  if (place.y >= SimParams::floorY() + radius + cushionMargin) return std::nullopt;
  const engine::SceneObject* object = ObjectMan::getCushion();
  const auto* cushion = object ? object->get<CushionController>() : nullptr;
  if (cushion && cushion->isCushionOpen() && cushion->isCushionActive() &&
      std::abs(place.x - object->worldPosition().x) < SimParams::exitRightOffset().x) {
    return cushionMargin;
  }
  if (place.y < SimParams::floorY() + radius) return 1.0f;
  return std::nullopt;
}

// Where something that has grown to this radius touches neither wall nor floor.
engine::Vec3 freeOfWalls(engine::Vec3 place, float radius) {
  const float wall = std::abs(SimParams::wallDistance());
  const float reach = wall - radius;
  if (std::abs(place.x) > reach) place.x = std::copysign(reach - 0.3f, place.x);
  const std::optional<float> margin = floorMargin(place, radius);
  if (margin) place.y = SimParams::floorY() + radius + *margin;
  return place;
}

// Makes the target heavier or lighter, larger or smaller, or able to pass through things. It keeps
// its way.
class ModifyMassAction final : public ActorAction {
 public:
  static void describe(engine::Describe<ModifyMassAction>& type) {
    using Self = ModifyMassAction;
    type.base<ActorAction>()
        .field("mass", &Self::_mass)
        .field("shouldResetToDefaultMass", &Self::_shouldResetToDefaultMass)
        .field("ignoreMassChanges", &Self::_ignoreMassChanges)
        .field("velocityScale", &Self::_velocityScale)
        .field("shouldScaleVelocity", &Self::_shouldScaleVelocity)
        .field("restitution", &Self::_restitution)
        .field("shouldSetRestitution", &Self::_shouldSetRestitution)
        .field("radius", &Self::_radius)
        .field("shouldModifyRadius", &Self::_shouldModifyRadius)
        .field("shouldApplyToPegs", &Self::_shouldApplyToPegs)
        .field("shouldOverrideToTrigger", &Self::_shouldOverrideToTrigger)
        .field("shouldOverrideToNonTrigger", &Self::_shouldOverrideToNonTrigger)
        .field("shouldOverrideToIgnoreBouncyCollisionHandler",
               &Self::_shouldOverrideToIgnoreBouncyCollisionHandler)
        .field("shouldOverrideToNotIgnoreBouncyCollisionHandler",
               &Self::_shouldOverrideToNotIgnoreBouncyCollisionHandler);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    if (roles.target.peg() && !_shouldApplyToPegs) return;
    engine::SceneObject& object = roles.target.object();
    const std::optional<engine::Vec3> place = resize(object);
    if (auto* collider = object.get<engine::Collider>()) {
      if (_shouldOverrideToTrigger) {
        collider->setTrigger(true);
      } else if (_shouldOverrideToNonTrigger) {
        collider->setTrigger(false);
      }
    }
    if (auto* physics = object.get<EnginePhysicsObject>()) reform(*physics, place);
  }

  std::optional<engine::Vec3> resize(engine::SceneObject& object) const {
    auto* sphere = _shouldModifyRadius ? object.get<engine::SphereCollider>() : nullptr;
    if (!sphere) return std::nullopt;
    sphere->setRadius(_radius);
    return freeOfWalls(object.worldPosition(), _radius);
  }

  // A body has the shape that the collider had when the body was made.
  void reform(EnginePhysicsObject& physics, const std::optional<engine::Vec3>& place) const {
    engine::Vec3 velocity = physics.getLinearVelocity();
    if (physics.isEnabled()) {
      physics.setEnabled(false);
      if (place) physics.object().setWorldPosition(*place);
      physics.setEnabled(true);
    }
    if (_shouldOverrideToIgnoreBouncyCollisionHandler) {
      physics.setShouldIgnoreBouncyCollisionHandler(true);
    } else if (_shouldOverrideToNotIgnoreBouncyCollisionHandler) {
      physics.setShouldIgnoreBouncyCollisionHandler(false);
    }
    if (!RuleMan::any(&RuleDefinition::disableModifyMass)) {
      changeMass(physics);
      if (_shouldScaleVelocity) velocity *= _velocityScale;
      if (_shouldSetRestitution) physics.setRestitution(_restitution);
    }
    physics.setLinearVelocity(velocity);
  }

  void changeMass(EnginePhysicsObject& physics) const {
    if (_ignoreMassChanges) return;
    if (_shouldResetToDefaultMass) return physics.resetMass();
    physics.setMass(_mass);
  }

  float _mass = 0;
  bool _shouldResetToDefaultMass = false;
  bool _ignoreMassChanges = false;
  float _velocityScale = 1;
  bool _shouldScaleVelocity = false;
  float _restitution = 0;
  bool _shouldSetRestitution = false;
  float _radius = 0;
  bool _shouldModifyRadius = false;
  bool _shouldApplyToPegs = false;
  bool _shouldOverrideToTrigger = false;
  bool _shouldOverrideToNonTrigger = false;
  bool _shouldOverrideToIgnoreBouncyCollisionHandler = false;
  bool _shouldOverrideToNotIgnoreBouncyCollisionHandler = false;
};
const engine::Registered<ModifyMassAction> registered{"ModifyMassAction"};

}  // namespace
}  // namespace N_game
