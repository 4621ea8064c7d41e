#include "monsters/targeting/EyeTracker.h"

#include "app/events/E_GameEvent.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/draw/LineRenderer.h"
#include "engine/system/Log.h"
#include "heroes/HeroBase.h"

namespace N_game {
namespace {

const engine::Registered<EyeTracker> registered{"EyeTracker"};

}  // namespace

void EyeTracker::Bounds::describe(engine::Describe<Bounds>& type) {
  type.field("center", &Bounds::center).required("extents", &Bounds::extents);
}

void EyeTracker::describe(engine::Describe<EyeTracker>& type) {
  using Self = EyeTracker;
  type.base<engine::Component>()
      .field("debug", &Self::_debug)
      .field("type", &Self::_type)
      .required("bounds", &Self::_bounds)
      .field("relaxAtRoundEnd", &Self::_relaxAtRoundEnd)
      .field("eyeTrackerToMimic", &Self::_eyeTrackerToMimic)
      .field("additionalTargetPegs", &Self::_additionalTargetPegs)
      .method("disableByAnimation", &Self::disableByAnimation)
      .method("enableByAnimation", &Self::enableByAnimation)
      .method("disableEyeTracking", &Self::disableEyeTracking);
}

void EyeTracker::onEnabled() {
  _events.join<&EyeTracker::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  _events.join<&EyeTracker::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
}

void EyeTracker::onLateFrame(float) {
  findTarget();
  if (!_target || _isDisabledByAnimation || _isDisabledByEvent) return;
  if (_debug) showLook();
  const engine::Vec3 edge = edgeToward(object().toLocal(_target->worldPosition()));
  if (!std::isfinite(edge.x) || !std::isfinite(edge.y)) return;  // it looks at the pupil itself
  object().setPosition(_bounds.center + edge + _localOrigin);
}

void EyeTracker::findTarget() {
  if (_type == E_Type::ET_NearestMonster) {
    const PegState* nearest =
        ObjectMan::getNearestMonsterPeg(object().worldPosition(), {}, _additionalTargetPegs);
    if (nearest) _target = &nearest->object();
  }
  if (_type == E_Type::ET_HeroModel && !_target) {
    if (const HeroBase* hero = ObjectMan::getHeroBase()) _target = &hero->object();
  }
  if (_eyeTrackerToMimic) _target = _eyeTrackerToMimic->_target;
}

void EyeTracker::showLook() {
  auto* line = object().get<engine::LineRenderer>();
  if (!line) {
    line = &object().add<engine::LineRenderer>();
    line->setWidth(0.3f);
    line->setColor({1, 0, 0, 1});
    Log(object().name() + " looks at " + _target->name());
  }
  line->setPoints({engine::Vec3(0), object().toLocal(_target->worldPosition())});
}

void EyeTracker::Log(const std::string& msg) const {
  if (_debug) engine::log().info(msg);
}

// Where the way leaves the box about the eye's middle.
engine::Vec3 EyeTracker::edgeToward(const engine::Vec3& way) const {
  const engine::Vec3& extents = _bounds.extents;
  const float right = way.x >= 0 ? 1.0f : -1.0f;
  const float up = way.y >= 0 ? 1.0f : -1.0f;
  if (std::abs(way.x / extents.x) > std::abs(way.y / extents.y)) {
    return {right * extents.x, up * std::abs(way.y / way.x) * extents.x, 0};
  }
  return {right * std::abs(way.x / way.y) * extents.y, up * extents.y, 0};
}

}  // namespace N_game
