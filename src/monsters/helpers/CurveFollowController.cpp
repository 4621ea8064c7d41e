#include "monsters/helpers/CurveFollowController.h"

#include "app/Angles.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

using engine::SceneObject;
using engine::Vec3;

const engine::Registered<CurveFollowController> registered{"CurveFollowController"};

constexpr float tiny = 0.00001f;

Vec3 unit(const Vec3& way) {
  const float length = glm::length(way);
  return length > tiny ? way / length : Vec3(0);
}

}  // namespace

void CurveFollowController::describe(engine::Describe<CurveFollowController>& type) {
  using Self = CurveFollowController;
  type.base<engine::Component>()
      .field("explicitRotationTransform", &Self::_explicitRotationTransform)
      .required("followSpeed", &Self::_followSpeed)
      .field("pauseTimerOnHit", &Self::_pauseTimerOnHit)
      .field("shouldFixRotation", &Self::_shouldFixRotation)
      .field("shouldFixFacing", &Self::_shouldFixFacing)
      .field("shouldSpinRelentlessly", &Self::_shouldSpinRelentlessly)
      .field("relentlessSpinSpeed", &Self::_relentlessSpinSpeed)
      .field("stopUnlessFFIfHeroHasThisBuff", &Self::_stopUnlessFFIfHeroHasThisBuff);
}

void CurveFollowController::onEnabled() {
  using Event = E_GameEvent;
  using Self = CurveFollowController;
  _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
  _events.join<&Self::onActorHealthModified>(Event::EGE_ActorHealthModified, this);
  _events.join<&Self::onBuffApplied>(Event::EGE_BuffApplied, this);
  _events.join<&Self::onBuffRemoved>(Event::EGE_BuffRemoved, this);
  _events.join<&Self::lookAtHero>(Event::EGE_RoundBeginning, this);
  _events.join<&Self::lookAtHero>(Event::EGE_FastForwardEnded, this);
  _events.join<&Self::onFastForwardStarted>(Event::EGE_FastForwardStarted, this);
}

void CurveFollowController::setCurve(Curve* curve) {
  _curve = curve;
  fixRotation(1);
}

// --- What stops it

bool CurveFollowController::isMe(const BoardActor* actor) const {
  return actor && actor->peg() && &actor->object() == &object();
}

void CurveFollowController::onPegDefeated(const PegDefeatedData& defeat) {
  const PegState* peg = ObjectMan::getPeg(defeat.pegIndex);
  if (peg && &peg->object() == &object()) _isDefeated = true;
}

void CurveFollowController::onActorHealthModified(const ActorHealthModifiedData& change) {
  if (isMe(change.target.get())) _pauseTimer = _pauseTimerOnHit;
}

void CurveFollowController::onBuffApplied(const BuffAppliedData& buff) {
  if (isMe(buff.target.get())) lookAtBuffs();
}
void CurveFollowController::onBuffRemoved(const BuffRemovedData& buff) {
  if (isMe(buff.target.get())) lookAtBuffs();
}

void CurveFollowController::lookAtBuffs() {
  const BoardActor* me = object().get<BoardActor>();
  _isHeld = BuffMan::hasBuffApplied(me, BuffDefinition::E_Type::Petrified) ||
            BuffMan::hasBuffApplied(me, BuffDefinition::E_Type::Bubbled);
}

void CurveFollowController::lookAtHero() {
  const BuffDefinition* buff = _stopUnlessFFIfHeroHasThisBuff;
  if (buff && BuffMan::getStacksOnTarget(ObjectMan::getHeroActor(), buff, "") > 0) {
    _isHeldByHero = true;
  }
}

// --- Its way

void CurveFollowController::onFrame(float dt) {
  if (_lead && !hasLeadMoved()) return;
  if (_isDefeated || _isHeld || _isHeldByHero) return;
  const float time = SimulationTime::getDeltaSimulationTime(dt);
  if (_pauseTimer > 0) _pauseTimer -= time;
  if (_pauseTimer > 0 || !_curve) return;
  advance(time);
  fixRotation(time);
  object().setWorldPosition(_curve->evaluate(_t));
}

bool CurveFollowController::hasLeadMoved() {
  const float before = std::exchange(_lastLeadT, _lead->_t);
  return std::abs(_lastLeadT - before) >= 0.000001f;
}

void CurveFollowController::advance(float time) {
  const float length = _curve->getLength();
  if (length <= tiny) return;  // there is nowhere to go
  _t += time * _sign * _followSpeed / length;
  if (_curve->type() == Curve::E_Type::Circle) {
    if (_t < 0) _t += 1;
    if (_t > 1) _t -= 1;
    return;
  }
  if (_t > 1) {
    _sign = -_sign;
    _t = 2 - _t;
  }
  if (_t < 0) {
    _sign = -_sign;
    _t = -_t;
  }
}

void CurveFollowController::fixRotation(float time) {
  SceneObject& turned = _explicitRotationTransform ? *_explicitRotationTransform : object();
  if (_curve && _curve->type() == Curve::E_Type::Circle) faceCentre(turned);
  if (_curve && _curve->type() == Curve::E_Type::Bezier) faceHeading(turned);
  if (_shouldSpinRelentlessly) turned.setAngle(turned.angle() - _relentlessSpinSpeed * time);
}

void CurveFollowController::faceCentre(SceneObject& turned) const {
  if (_shouldFixRotation) {
    const Vec3 inward = unit(_curve->object().worldPosition() - _curve->evaluate(_t));
    const float angle = degreesBetween(inward, Vec3(1, 0, 0));
    turned.setWorldRotation(engine::turned(inward.y < 0 ? -angle : angle));
  }
  if (_shouldFixFacing) {
    const Vec3 scale = glm::abs(turned.scale());
    turned.setScale({_sign * scale.x, _sign * scale.y, turned.scale().z});
  }
}

void CurveFollowController::faceHeading(SceneObject& turned) const {
  const Vec3 way = heading();
  const float facing = way.x < 0 ? -1.0f : 1.0f;
  if (_shouldFixRotation) {
    turned.setAngle(facing * degreesBetween(way, Vec3(0, -1, 0)));
  } else if (_shouldFixFacing) {
    const Vec3 scale = turned.scale();
    turned.setScale({facing * std::abs(scale.x), scale.y, scale.z});
  }
}

// Measured a little behind, since a turn must not be seen before it is taken.
Vec3 CurveFollowController::heading() const {
  if (_curve->order() == 1) return unit((_curve->evaluate(1) - _curve->evaluate(0)) * _sign);
  const float before = _t - _sign * 0.01f;
  if (before < 0) return unit(_curve->evaluate(0.01f) - _curve->evaluate(0));
  if (before > 1) return unit(_curve->evaluate(0.99f) - _curve->evaluate(1));
  return unit(_curve->evaluate(_t) - _curve->evaluate(before));
}

}  // namespace N_game
