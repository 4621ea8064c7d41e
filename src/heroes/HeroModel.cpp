#include "heroes/HeroModel.h"

#include "app/events/E_GameEvent.h"
#include "app/random/ERandom.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Clock.h"
#include "heroes/HeroDefinition.h"
#include "monsters/targeting/EyeTracker.h"
#include "physics/world/EnginePhysicsObject.h"
#include "presentation/effects/ParticleMan.h"
#include "presentation/sound/PlaySoundPoolHelper.h"

namespace N_game {
namespace {

const engine::Registered<HeroModel> registered{"HeroModel"};

// The triggers of each hero's skills. One that no state waited for is reset by the next one, so
// that it doesn't play later.
const std::vector<const char*>& skillTriggersOf(const HeroDefinition* hero) {
  static const std::vector<const char*> none,
      all[] = {{"FinishSpin", "UsedChargeSkill", "ChargeSkillEnded", "UsedIntimidation"},
               {"FiredDaggerSkill", "FiredJumpSkill", "FiredSmokebombSkill"},
               {"UsedLightning", "UsedFrog", "UsedWisp", "UsedBubble"},
               {"UsedSproutwalk", "FiredSproutwalk", "FinishedSproutwalk", "UsedWildVine",
                "FiredWildVine", "UsedTreantForm", "FiredTreantForm", "UsedThornBirds",
                "FiredThornBirds"}};
  const int type = hero ? static_cast<int>(hero->type) : -1;
  return type >= 0 && type < static_cast<int>(std::size(all)) ? all[type] : none;
}

}  // namespace

void HeroModel::describe(engine::Describe<HeroModel>& type) {
  type.base<engine::Component>()
      .field("wobbleAngle", &HeroModel::_wobbleAngle)
      .field("maxWobbleAngle", &HeroModel::_maxWobbleAngle)
      .field("wobbleDuration", &HeroModel::_wobbleDuration)
      .field("windUpDistanceThreshold", &HeroModel::_windUpDistanceThreshold)
      .field("hitEnemyParticles", &HeroModel::_hitEnemyParticles)
      .field("soundHelper", &HeroModel::_soundHelper)
      .field("weaponAnchor", &HeroModel::_weaponAnchor)
      .field("syncedAnimators", &HeroModel::_syncedAnimators);
}

void HeroModel::onCreated() {
  _animator = object().getInChildren<engine::Animator>(true);
  _syncedAnimators.insert(_syncedAnimators.begin(), _animator);
}

void HeroModel::onStart() {
  _events.join<&HeroModel::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
  _events.join<&HeroModel::onHeroReachedFinalePlatform>(E_GameEvent::EGE_HeroReachedFinalePlatform,
                                                        this);
  _events.join<&HeroModel::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  if (auto* physics = object().getInParents<EnginePhysicsObject>()) {
    physics->addOnEnterListener(EnginePhysicsObject::OnEnterDelegate::to<&HeroModel::onHit>(this));
  }
}

// --- What happens to it

void HeroModel::enter(E_State state, const char* layer, const char* trigger) {
  _currentState = state;
  _isSinking = false;
  setLayer(layer);
  if (trigger) setTrigger(trigger);
}

void HeroModel::setLayer(const char* layer) const {
  for (auto* part : object().getAllInChildren<engine::Drawable>(true)) part->setSortingLayer(layer);
}

void HeroModel::setSinking(bool isSinking) {
  if (_currentState != E_State::ES_Bouncing || _isSinking == isSinking) return;
  _isSinking = isSinking;
  setLayer(isSinking ? "spiked-hero" : "hero");
}

void HeroModel::takeIntoLayer(engine::SceneObject& part) const {
  const auto* body = object().getInChildren<engine::Drawable>(true);
  for (auto* piece : part.getAllInChildren<engine::Drawable>(true)) {
    piece->setSortingLayer(body->sortingLayer());
  }
}

void HeroModel::loadIntoBallista() {
  enter(E_State::ES_InBallista, "hero-in-ballista", "GotInBallista");
}
void HeroModel::startLaunchFromBallista() { setTrigger("FiredFromBallista"); }
void HeroModel::finishLaunchFromBallista() { enter(E_State::ES_Bouncing, "hero", nullptr); }
void HeroModel::startSpikeTrapReaction() {
  setEyeTrackersEnabled(false);
  enter(E_State::ES_HitSpikes, "spiked-hero", "HitSpikes");
}
void HeroModel::finishSpikeTrapReaction() { finishReaction(); }
void HeroModel::startCushionReaction() {
  setEyeTrackersEnabled(false);
  enter(E_State::ES_HitCushion, "spiked-hero", "HitCushion");
}
void HeroModel::finishCushionReaction() { finishReaction(); }

void HeroModel::finishReaction() {
  setEyeTrackersEnabled(true);
  enter(_currentState, "hero", nullptr);
}

// The eyes follow the nearest monster, but not while the hero reacts to spikes or cushion.
void HeroModel::setEyeTrackersEnabled(bool areEnabled) const {
  for (auto* eyes : object().getAllInChildren<EyeTracker>(true)) eyes->setEnabled(areEnabled);
}

void HeroModel::onRoundEnding() {
  _currentState = E_State::ES_Resting;
  wobbleReset();
}

void HeroModel::onHit(const CollisionInfo& collision) {
  wobble(collision.contact.normal.x > 0 ? -_wobbleAngle : _wobbleAngle);
  const PegState* peg =
      collision.other ? collision.other->object().getInParents<PegState>() : nullptr;
  if (!_isWindupEnabled || !peg || !peg->isMonster() || !peg->isAlive()) return;
  setTrigger("HitEnemy");
  const engine::Vec3& normal = collision.contact.normal;
  const float angle = glm::degrees(std::atan2(-normal.x, normal.y));
  if (const ParticleMan* particles = ParticleMan::singleton(); particles && _hitEnemyParticles) {
    particles->spawnVfx(*_hitEnemyParticles, collision.contact.position, engine::turned(angle));
  }
}

void HeroModel::onActorHealthModified(const ActorHealthModifiedData& change) {
  const bool isOwnLoss = change.target && change.target->hero() && change.delta < 0;
  if (isOwnLoss && _soundHelper) _soundHelper->PlayHeroHurtSound(change.damageType);
}

// --- Each frame

void HeroModel::process(float deltaSimTime) {
  const float time = engine::services().clock.frameTime();
  if (time > 0) forEachAnimator([&](auto& one) { one.setSpeed(deltaSimTime / time); });
  if (_currentState != E_State::ES_Bouncing) return;
  watchNearestMonster();
  if (_isWobbleEnabled) ease(deltaSimTime);
}

void HeroModel::watchNearestMonster() {
  const engine::Vec3 place = object().worldPosition();
  const PegState* monster = ObjectMan::getNearestMonsterPeg(place);
  if (!monster) return;
  const engine::Vec3 way = monster->object().worldPosition() - place;
  if (_isFlipEnabled) setIsFlipped(way.x < 0);
  if (!_isWindupEnabled || !_animator) return;
  const bool isNear = glm::length(way) < _windUpDistanceThreshold;
  if (isNear && !_animator->getBool("NearEnemy")) setTrigger("WindUp");
  setAnimatorBool("NearEnemy", isNear);
}

void HeroModel::setIsFlipped(bool isFlipped) {
  const engine::Vec3 scale = object().scale();
  object().setScale({isFlipped ? -std::abs(scale.x) : std::abs(scale.x), scale.y, scale.z});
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

// --- Its animators

template <class Deed>
void HeroModel::forEachAnimator(const Deed& deed) const {
  for (const auto& animator : _syncedAnimators) {
    if (animator) deed(*animator);
  }
}

void HeroModel::setTrigger(const std::string& trigger) {
  if (!_isAnimatingEnabled) return;
  forEachAnimator([&](engine::Animator& animator) {
    for (const char* old : skillTriggersOf(_heroDefinition)) animator.resetTrigger(old);
    for (const char* old : {"FiredFromBallista", "WindUp", "HitEnemy"}) animator.resetTrigger(old);
    animator.setTrigger(trigger);
  });
}

void HeroModel::setAnimatorTriggerFromAbility(const std::string& trigger) { setTrigger(trigger); }

void HeroModel::setAnimatorBool(const std::string& name, bool value) {
  forEachAnimator([&](engine::Animator& animator) { animator.setBool(name, value); });
}

void HeroModel::addSyncedAnimator(engine::Animator& animator) {
  _syncedAnimators.emplace_back(&animator);
}

void HeroModel::setAnimatingEnabled(bool isEnabled) {
  _isAnimatingEnabled = isEnabled;
  forEachAnimator([&](engine::Animator& animator) { animator.setEnabled(isEnabled); });
}

void HeroModel::setFreezeState(bool shouldFreeze) {
  setAnimatingEnabled(!shouldFreeze);
  setFlipEnabled(!shouldFreeze);
  if (engine::SceneObject* swipe = object().findChildLike("swipe")) swipe->setActive(false);
}

}  // namespace N_game
