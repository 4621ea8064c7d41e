#include "board/pegs/PegModel.h"

#include <numeric>

#include "app/AnimationEx.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegAnimationReplacement.h"
#include "board/pegs/PegBaseModel.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Random.h"
#include "physics/world/SimulationTime.h"
#include "presentation/effects/ParticleMan.h"

namespace N_game {

using N_extensions::AnimationEx;

namespace {

const engine::Registered<PegModel> registered{"PegModel"};

}  // namespace

void PegModel::describe(engine::Describe<PegModel>& type) {
  using Self = PegModel;
  type.base<engine::Component>()
      .field("animation", &Self::_animation)
      .field("healthModifiedVfxPrefabs", &Self::_healthModifiedVfxPrefabs)
      .field("healthModifiedScarabVfxPrefabs", &Self::_healthModifiedScarabVfxPrefabs)
      .field("statModifiedCalloutAnchor", &Self::_statModifiedCalloutAnchor)
      .field("statusIconAnchor", &Self::_statusIconAnchor)
      .field("idleLoopClip", &Self::_idleLoopClip)
      .field("uiIdleLoopClip", &Self::_uiIdleLoopClip)
      .field("uiHitToIdleClip", &Self::_uiHitToIdleClip)
      .field("idleAnimationClips", &Self::_idleAnimationClips)
      .field("windupAnimationClip", &Self::_windupAnimationClip)
      .field("hitAnimationClip", &Self::_hitAnimationClip)
      .field("hitToIdleAnimationClip", &Self::_hitToIdleAnimationClip)
      .field("deathAnimationClip", &Self::_deathAnimationClip)
      .field("castAnimationClip", &Self::_castAnimationClip)
      .field("cast2AnimationClip", &Self::_cast2AnimationClip)
      .field("cast3AnimationClip", &Self::_cast3AnimationClip)
      .field("windupDistanceCurve", &Self::_windupDistanceCurve)
      .field("windupMaxDistanceSquared", &Self::_windupMaxDistanceSquared)
      .field("idleMinMaxDelay", &Self::_idleMinMaxDelay)
      .field("playAtStartup", &Self::_playAtStartup)
      .field("treatCastAsHitReaction", &Self::_treatCastAsHitReaction)
      .field("ignoreHits", &Self::_ignoreHits)
      .method("playAnimation",
              static_cast<void (Self::*)(E_PegAnimationType)>(&Self::playAnimation))
      .check<&Self::check>();
}

// The game waits for the end of these clips: one that loops would never end.
void PegModel::check(const engine::Value& where) const {
  std::vector<Clip> clips = passingClips();
  for (Clip clip : clips) {
    if (clip && clip->loops) where.fail("\"" + clip->name() + "\" must come to an end");
  }
  clips.insert(clips.end(), {_idleLoopClip, _uiIdleLoopClip, _windupAnimationClip});
  for (Clip clip : clips) {
    if (!clip) continue;
    if (!_animation) where.fail("clips need an \"animation\" that plays them");
    clip->checkOn(_animation->object(), where);
  }
}

std::vector<PegModel::Clip> PegModel::passingClips() const {
  std::vector<Clip> clips = _idleAnimationClips;
  clips.insert(clips.end(),
               {_hitAnimationClip, _hitToIdleAnimationClip, _uiHitToIdleClip, _deathAnimationClip,
                _castAnimationClip, _cast2AnimationClip, _cast3AnimationClip});
  return clips;
}

// --- Its life

void PegModel::onCreated() {
  refillIdleBag();
  _idleTimer = drawIdleDelay();
  _swipeGO = object().findChildLike("swipe");
  if (_playAtStartup != E_PegAnimationType::IdleLoop) {
    playAnimation(_playAtStartup);
  } else {
    beginIdling();
  }
}

// Begins somewhere in the clip, so that monsters of a kind don't move in step.
void PegModel::beginIdling() {
  if (!_animation || !_idleLoopClip) return;
  playAnimation(_idleLoopClip, false);
  engine::ClipState* idle = _animation->state(_idleLoopClip->name());
  idle->setNormalizedTime(engine::services().random.range(0.0f, 0.75f));
}

void PegModel::onStart() {
  using Event = E_GameEvent;
  _events.join<&PegModel::onActorHealthModified>(Event::EGE_ActorHealthModified, this);
  _events.join<&PegModel::onScarabTriggered>(Event::EGE_ScarabTriggered, this);
  _events.join<&PegModel::onRoundBeginning>(Event::EGE_RoundBeginning, this);
  _events.join<&PegModel::onRoundEnding>(Event::EGE_RoundEnding, this);
  _events.join<&PegModel::onPegAnimationReplacementRequested>(
      Event::EGE_PegAnimationReplacementRequested, this);
  _events.join<&PegModel::onHeroLaunchStarted>(Event::EGE_HeroLaunchStarted, this);
  _events.join<&PegModel::onHeroReachedFloor>(Event::EGE_HeroReachedFloor, this);
}

void PegModel::init(int pegIndex) {
  _pegIndex = pegIndex;
  _localAnimSpeedMultiplier = 1;
  if (auto* base = object().getInChildren<PegBaseModel>()) base->setPegIndex(pegIndex);
}

// --- Frames

void PegModel::process(float deltaTime, const engine::Vec3& heroPosition,
                       const engine::Vec3& pegPosition) {
  if (!_animation) return;
  const float speed = _localAnimSpeedMultiplier * SimulationTime::getSimulationSpeed();
  for (const auto& state : _animation->states()) state->speed = speed;

  switch (_animationState) {
    case AnimationState::AS_Idle: {
      const engine::Vec3 way = heroPosition - pegPosition;
      return processIdle(deltaTime, glm::dot(way, way));
    }
    case AnimationState::AS_Hit:
      if (isCurrentComplete()) playHitToIdle();
      return;
    case AnimationState::AS_Cast:
      if (isCurrentComplete()) finishCast();
      return;
    case AnimationState::AS_HitToIdle:
      if (isCurrentComplete()) playIdle();
      return;
    case AnimationState::AS_Cast2:
    case AnimationState::AS_Cast3:
      if (isCurrentComplete()) idleIfAlive();
      return;
    default:
      return;
  }
}

bool PegModel::isCurrentComplete() const {
  return !_currentAnimation || AnimationEx::isAnimationComplete(*_animation, *_currentAnimation);
}

void PegModel::processIdle(float deltaTime, float heroDistanceSquared) {
  if (_isWindupAllowed && _windupAnimationClip && heroDistanceSquared < _windupMaxDistanceSquared) {
    return windUp(heroDistanceSquared);
  }
  if (_isWindingUp) {
    finishWindup();
    playAnimation(_idleLoopClip, false);
  }
  if (!_idleAnimationClips.empty() && !_lurkingBeforeCurtains) processFlavorIdles(deltaTime);
}

// A flavour idle only begins where the idle loop does, so that the model doesn't jump.
void PegModel::processFlavorIdles(float deltaTime) {
  if (_activeFlavorIdle) {
    if (AnimationEx::isAnimationComplete(*_animation, *_activeFlavorIdle)) playIdle();
    return;
  }
  _idleTimer -= deltaTime;
  if (_idleTimer >= 0) return;
  const engine::ClipState* loop =
      _idleLoopClip ? _animation->state(_idleLoopClip->name()) : nullptr;
  if (!loop || loop->hasPassed() || loop->normalizedTime() < 0.01f) playFlavorIdle(-1);
}

void PegModel::windUp(float heroDistanceSquared) {
  _activeFlavorIdle = nullptr;
  _isWindingUp = true;
  const float closeness = 1 - std::min(heroDistanceSquared / _windupMaxDistanceSquared, 1.0f);
  pose(_windupAnimationClip, _windupDistanceCurve.at(closeness));
}

void PegModel::finishWindup() {
  pose(_windupAnimationClip, 0);
  _isWindingUp = false;
}

void PegModel::pose(Clip clip, float normalizedTime) {
  playAnimation(clip, true);
  _animation->state(clip->name())->setNormalizedTime(normalizedTime);
  _animation->sample();
  _animation->stop();
}

// A defeated monster doesn't go back to idling.
void PegModel::idleIfAlive() {
  const PegState* peg = ObjectMan::getPeg(_pegIndex);
  if (peg && peg->health() <= 0) {
    _animationState = AnimationState::AS_Dead;
  } else {
    playIdle();
  }
}

void PegModel::finishCast() {
  if (!_treatCastAsHitReaction) return playIdle();
  const PegState* peg = ObjectMan::getPeg(_pegIndex);
  if (!peg || peg->health() <= 0) {
    _animationState = AnimationState::AS_Dead;
    return;
  }
  _queuedHitToIdleClip = _hitToIdleAnimationClip;
  playHitToIdle();
}

void PegModel::setFreezeState(bool shouldFreeze) {
  _localAnimSpeedMultiplier = shouldFreeze ? 0 : 1;
  if (_swipeGO) _swipeGO->setActive(false);
}

// --- Clips

void PegModel::playAnimation(E_PegAnimationType type) {
  switch (type) {
    case E_PegAnimationType::IdleLoop:
      return playIdle();
    case E_PegAnimationType::FlavorIdleVariant:
      return playFlavorIdle(static_cast<int>(_idleAnimationClips.size()) - 1);
    case E_PegAnimationType::Hit:
      return playHit(nullptr);
    case E_PegAnimationType::HitToIdle:
      _queuedHitToIdleClip = _hitToIdleAnimationClip;
      return playHitToIdle();
    case E_PegAnimationType::Cast:
      return playCast();
    case E_PegAnimationType::Cast2:
      return playCast2();
    case E_PegAnimationType::Cast3:
      return playCast3();
    default:
      return;
  }
}

void PegModel::playAnimation(Clip clip, bool forceStopPreviousAnimation) {
  if (!_animation || !clip) return;
  if (forceStopPreviousAnimation) _animation->stop();
  _animation->play(*clip);
  _currentAnimation = clip;
}

void PegModel::play(Clip clip, bool isForced, AnimationState state) {
  playAnimation(clip, isForced);
  _animationState = clip ? state : AnimationState::AS_Idle;
}

void PegModel::playIdle() {
  _activeFlavorIdle = nullptr;
  play(_idleLoopClip, false, AnimationState::AS_Idle);
  _idleTimer = drawIdleDelay();
}

void PegModel::playFlavorIdle(int index) {
  if (_idleAnimationClips.empty()) return;
  _activeFlavorIdle = _idleAnimationClips[index < 0 ? _idleIndicesBag.pop() : index];
  play(_activeFlavorIdle, true, AnimationState::AS_Idle);
}

const PegModel::AnimationSet* PegModel::hitAnimationsOf(const engine::SceneObject* part) const {
  if (!part) return nullptr;
  for (const auto& [owner, animations] : _sceneObjectSpecificHitAnimations) {
    if (owner == part) return &animations;
  }
  return nullptr;
}

void PegModel::playHit(const engine::SceneObject* damagedGo) {
  if (_ignoreHits) return;
  const AnimationSet* own = hitAnimationsOf(damagedGo);
  _queuedHitToIdleClip = own ? own->hitToIdleClip : _hitToIdleAnimationClip;
  play(own ? own->hitClip : _hitAnimationClip, true, AnimationState::AS_Hit);
}

void PegModel::playHitToIdle() { play(_queuedHitToIdleClip, false, AnimationState::AS_HitToIdle); }

void PegModel::playCast(Clip clip, AnimationState state) { play(clip, true, state); }

void PegModel::playDeath(const engine::SceneObject* damagedGo) {
  const AnimationSet* own = hitAnimationsOf(damagedGo);
  Clip hit = own ? own->hitClip : _hitAnimationClip;
  play(_deathAnimationClip ? _deathAnimationClip : hit, false, AnimationState::AS_Dead);
}

void PegModel::registerSceneObjectSpecificHitAnimations(const engine::SceneObject& go, Clip hitClip,
                                                        Clip hitToIdleClip) {
  std::erase_if(_sceneObjectSpecificHitAnimations, [&](auto& entry) { return entry.first == &go; });
  _sceneObjectSpecificHitAnimations.push_back({&go, {hitClip, hitToIdleClip}});
}

void PegModel::refillIdleBag() {
  std::vector<int> indices(_idleAnimationClips.size());
  std::iota(indices.begin(), indices.end(), 0);
  _idleIndicesBag = N_application::RandomBag(std::move(indices));
}

float PegModel::drawIdleDelay() const {
  return engine::services().random.range(_idleMinMaxDelay.x, _idleMinMaxDelay.y);
}

// --- For dialogs

void PegModel::playDialogAnimation(const std::string& clipname) {
  getAnimation().stop();
  getAnimation().play(clipname);
}

PegModel::Clip PegModel::dialogIdleClip() const {
  for (const auto& state : _animation->states()) {
    if (state->clip()->name() == _dialogIdleClipName) return state->clip();
  }
  return _dialogIdleClipName.empty() || !_uiIdleLoopClip ? _idleLoopClip : _uiIdleLoopClip;
}

void PegModel::playDialogIdle() {
  if (!_animation) return;
  if (_uiIdleLoopClip && _dialogIdleClipName.empty()) _dialogIdleClipName = _uiIdleLoopClip->name();
  playAnimation(dialogIdleClip(), true);
}

void PegModel::updateDialogIdleAnim() {
  if (_animation && !_animation->isPlaying()) playAnimation(dialogIdleClip(), true);
}

// --- What others need of its looks

engine::AnimationPlayer& PegModel::getAnimation() {
  if (!_animation) _animation = &object().add<engine::AnimationPlayer>();
  return *_animation;
}

engine::Vec3 PegModel::getStatModifiedCalloutOffset() const {
  return _statModifiedCalloutAnchor ? _statModifiedCalloutAnchor->position() : engine::Vec3(0);
}

engine::SceneObject& PegModel::getStatusIconAnchor() const {
  return _statusIconAnchor ? *_statusIconAnchor : object();
}

void PegModel::overrideHitVFX(const Effects& hitVFXPrefabs, const Effects& hitScarabVFXPrefabs) {
  if (!hitVFXPrefabs.empty()) _healthModifiedVfxPrefabs = hitVFXPrefabs;
  if (!hitScarabVFXPrefabs.empty()) _healthModifiedScarabVfxPrefabs = hitScarabVFXPrefabs;
}

void PegModel::spawn(const Effects& effects) const {
  if (!ParticleMan::singleton()) return;
  for (const engine::Template* effect : effects) {
    ParticleMan::singleton()->spawnVfx(*effect, object().worldPosition());
  }
}

// --- What happens to it

void PegModel::onActorHealthModified(const ActorHealthModifiedData& change) {
  const PegState* peg = change.target ? change.target->peg() : nullptr;
  if (!peg || peg->index() != _pegIndex) return;
  const bool hasScarabEffects = _isScarabEmpowered && !_healthModifiedScarabVfxPrefabs.empty();
  spawn(hasScarabEffects ? _healthModifiedScarabVfxPrefabs : _healthModifiedVfxPrefabs);
  if (change.finalHealth == 0) {
    playDeath(change.targetSceneObject.get());
  } else if (change.delta < 0) {
    playHit(change.targetSceneObject.get());
  }
}

void PegModel::onPegAnimationReplacementRequested(
    const PegAnimationReplacementRequestedData& request) {
  if (request.pegIndex != _pegIndex) return;
  if (request.updateIgnoreHitFlag != E_UpdateIgnoreHitFlag::DoNothing) {
    _ignoreHits = request.updateIgnoreHitFlag == E_UpdateIgnoreHitFlag::SetToTrue;
  }
  replace(request.replacement);
}

void PegModel::replace(const PegAnimationReplacement& replacement) {
  if (replacement.shouldResetFlavorIdleVariants) {
    _idleAnimationClips.clear();
    _activeFlavorIdle = nullptr;
  }
  if (replacement.shouldResetQueuedHitToIdle) _queuedHitToIdleClip = nullptr;
  if (replacement.type == E_PegAnimationType::Windup && _isWindingUp) finishWindup();
  if (replacement.type == E_PegAnimationType::FlavorIdleVariant) {
    if (replacement.clip) _idleAnimationClips.push_back(replacement.clip);
    refillIdleBag();
  } else if (Clip* slot = slotFor(replacement.type)) {
    replaceAnimation(*slot, replacement.clip);
  }
  if (replacement.shouldPlayAnimation) playAnimation(replacement.type);
  if (replacement.shouldSetToDead) _animationState = AnimationState::AS_Dead;
}

PegModel::Clip* PegModel::slotFor(E_PegAnimationType type) {
  switch (type) {
    case E_PegAnimationType::IdleLoop:
      return &_idleLoopClip;
    case E_PegAnimationType::Windup:
      return &_windupAnimationClip;
    case E_PegAnimationType::Hit:
      return &_hitAnimationClip;
    case E_PegAnimationType::HitToIdle:
      return &_hitToIdleAnimationClip;
    case E_PegAnimationType::Cast:
      return &_castAnimationClip;
    case E_PegAnimationType::Cast2:
      return &_cast2AnimationClip;
    case E_PegAnimationType::Cast3:
      return &_cast3AnimationClip;
    default:
      return nullptr;
  }
}

}  // namespace N_game
