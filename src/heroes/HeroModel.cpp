#include "heroes/HeroModel.h"

#include "app/events/E_GameEvent.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

const engine::Registered<HeroModel> registered{"HeroModel"};

}  // namespace

void HeroModel::describe(engine::Describe<HeroModel>& type) {
  type.base<engine::Component>()
      .field("wobbleAngle", &HeroModel::_wobbleAngle)
      .field("maxWobbleAngle", &HeroModel::_maxWobbleAngle)
      .field("wobbleDuration", &HeroModel::_wobbleDuration)
      .field("windUpDistanceThreshold", &HeroModel::_windUpDistanceThreshold);
}

void HeroModel::onCreated() { _animator = object().getInChildren<engine::Animator>(true); }

void HeroModel::onStart() {
  _events.join<&HeroModel::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
  _events.join<&HeroModel::onHeroReachedFinalePlatform>(E_GameEvent::EGE_HeroReachedFinalePlatform,
                                                        this);
  if (auto* physics = object().getInParents<EnginePhysicsObject>()) {
    physics->addOnEnterListener(EnginePhysicsObject::OnEnterDelegate::to<&HeroModel::onHit>(this));
  }
}

// --- What happens to it

void HeroModel::enter(E_State state, const char* layer, const char* trigger) {
  _currentState = state;
  for (auto* part : object().getAllInChildren<engine::Drawable>(true)) part->setSortingLayer(layer);
  if (trigger) setTrigger(trigger);
}

void HeroModel::loadIntoBallista() {
  enter(E_State::ES_InBallista, "hero-in-ballista", "GotInBallista");
}
void HeroModel::startLaunchFromBallista() { setTrigger("FiredFromBallista"); }
void HeroModel::finishLaunchFromBallista() { enter(E_State::ES_Bouncing, "hero", nullptr); }
void HeroModel::startSpikeTrapReaction() {
  enter(E_State::ES_HitSpikes, "spiked-hero", "HitSpikes");
}
void HeroModel::finishSpikeTrapReaction() { enter(_currentState, "hero", nullptr); }
void HeroModel::startCushionReaction() {
  enter(E_State::ES_HitCushion, "spiked-hero", "HitCushion");
}
void HeroModel::finishCushionReaction() { enter(_currentState, "hero", nullptr); }

void HeroModel::onRoundEnding() {
  _currentState = E_State::ES_Resting;
  wobbleReset();
}

void HeroModel::onHit(const CollisionInfo& collision) {
  wobble(collision.contact.normal.x > 0 ? -_wobbleAngle : _wobbleAngle);
  const PegState* peg =
      collision.other ? collision.other->object().getInParents<PegState>() : nullptr;
  if (_isWindupEnabled && peg && peg->isMonster() && peg->isAlive()) setTrigger("HitEnemy");
}

// --- Each frame

void HeroModel::process(float deltaSimTime) {
  const float time = engine::services().clock.frameTime();
  if (_animator && time > 0) _animator->setSpeed(deltaSimTime / time);
  if (_currentState != E_State::ES_Bouncing) return;
  watchNearestMonster();
  ease(deltaSimTime);
}

void HeroModel::watchNearestMonster() {
  const engine::Vec3 place = object().worldPosition();
  const PegState* monster = ObjectMan::getNearestMonsterPeg(place);
  if (!monster) return;
  const engine::Vec3 way = monster->object().worldPosition() - place;
  const engine::Vec3 scale = object().scale();
  object().setScale({way.x < 0 ? -std::abs(scale.x) : std::abs(scale.x), scale.y, scale.z});
  if (!_isWindupEnabled || !_animator) return;
  const bool isNear = glm::length(way) < _windUpDistanceThreshold;
  if (isNear && !_animator->getBool("NearEnemy")) setTrigger("WindUp");
  _animator->setBool("NearEnemy", isNear);
}

// --- Tilting

void HeroModel::wobble(float degrees) {
  _wobbleTimer = 0;
  _lastWobbleAngle = object().angle();
  _targetWobbleAngle = std::clamp(_targetWobbleAngle + degrees, -_maxWobbleAngle, _maxWobbleAngle);
}

void HeroModel::ease(float deltaSimTime) {
  const float part = _wobbleDuration > 0 ? std::min(1.0f, _wobbleTimer / _wobbleDuration) : 1;
  object().setAngle(_lastWobbleAngle + (_targetWobbleAngle - _lastWobbleAngle) * part);
  _wobbleTimer += deltaSimTime;
}

void HeroModel::wobbleReset() {
  _lastWobbleAngle = _targetWobbleAngle = 0;
  object().setRotation(engine::noRotation);
}

// --- Its animator

// A trigger that no state has waited for must not play later.
void HeroModel::setTrigger(const std::string& trigger) {
  if (!_animator) return;
  for (const char* old : {"FiredFromBallista", "WindUp", "HitEnemy"}) _animator->resetTrigger(old);
  _animator->setTrigger(trigger);
}

void HeroModel::setAnimatorTriggerFromAbility(const std::string& trigger) { setTrigger(trigger); }

void HeroModel::setAnimatorBool(const std::string& name, bool value) {
  if (_animator) _animator->setBool(name, value);
}

}  // namespace N_game
