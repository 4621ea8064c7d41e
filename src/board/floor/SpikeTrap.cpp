#include "board/floor/SpikeTrap.h"

#include "app/events/E_GameEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Random.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"

namespace N_game {
namespace {

const engine::Registered<SpikeTrap> registered{"SpikeTrap"};

constexpr float gravity = 90;         // units a second, each second, while the hero is tossed
constexpr float cushionHeight = 6;    // above the floor, where the toss begins
constexpr float spikesHeight = 0.1f;  // above the floor
constexpr float outOfSight = -30;     // below the floor

}  // namespace

void SpikeTrap::describe(engine::Describe<SpikeTrap>& type) {
  using Self = SpikeTrap;
  type.base<engine::Component>()
      .field("C_HORIZONTAL_BOUNCE", &Self::C_HORIZONTAL_BOUNCE)
      .field("C_HORIZONTAL_BOUNCE_SPIKES", &Self::C_HORIZONTAL_BOUNCE_SPIKES)
      .field("C_VERTICAL_BOUNCE", &Self::C_VERTICAL_BOUNCE)
      .field("C_VERTICAL_BOUNCE_SPIKES", &Self::C_VERTICAL_BOUNCE_SPIKES)
      .required("animator", &Self::_animator)
      .field("allowLeftBounce", &Self::_allowLeftBounce)
      .field("allowRightBounce", &Self::_allowRightBounce)
      .field("isActuallyCushionInsteadOfSpikes", &Self::_isActuallyCushionInsteadOfSpikes)
      .field("cushionBounceScale", &Self::_cushionBounceScale)
      .field("horizontalBounceOverride", &Self::_horizontalBounceOverride)
      .field("verticalBoundOverride", &Self::_verticalBoundOverride)
      .field("particlePrefab", &Self::_particlePrefab)
      .field("bounceScaleFactor", &Self::bounceScaleFactor);
}

void SpikeTrap::onStart() {
  _events.join<&SpikeTrap::onHeroCreated>(E_GameEvent::EGE_HeroCreated, this);
}

void SpikeTrap::onHeroCreated(const HeroCreatedData& created) {
  _hero = created.heroGameObject;
  _heroModel = _hero->getInChildren<HeroModel>(true);
}

void SpikeTrap::trigger() {
  const bool isCushion = _isActuallyCushionInsteadOfSpikes;
  _isActive = true;
  if (_heroModel && isCushion) {
    _heroModel->startCushionReaction();
  } else if (_heroModel) {
    _heroModel->startSpikeTrapReaction();
  }
  const engine::Vec3 place = _hero->position();
  _hero->setPosition({place.x, isCushion ? cushionHeight : spikesHeight, place.z});

  float aside = isCushion ? C_HORIZONTAL_BOUNCE : C_HORIZONTAL_BOUNCE_SPIKES;
  if (_horizontalBounceOverride != -1) aside = _horizontalBounceOverride;
  float up = isCushion ? C_VERTICAL_BOUNCE : C_VERTICAL_BOUNCE_SPIKES;
  if (_verticalBoundOverride != -1) up = _verticalBoundOverride;
  _heroVelocity = {engine::services().random.range(_allowLeftBounce ? -aside : 0.0f,
                                                   _allowRightBounce ? aside : 0.0f),
                   up, 0};

  _animator->setTrigger("Pop");
  if (_particlePrefab) {
    engine::current().instantiate(*_particlePrefab, _hero->worldPosition(), engine::noRotation);
  }
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ResolvingSpikeOrCushion);
}

void SpikeTrap::process(float deltaSimTime) {
  if (!_isActive || !_hero) return;
  if (_isActuallyCushionInsteadOfSpikes) squashHero(deltaSimTime);
  _heroVelocity.y -= gravity * deltaSimTime;
  _hero->setPosition(_hero->position() + _heroVelocity * deltaSimTime);
  if (_hero->position().y <= 0) land();
}

void SpikeTrap::squashHero(float deltaSimTime) {
  const engine::Vec3 scale = _hero->scale();
  const float growth = _cushionBounceScale * deltaSimTime * bounceScaleFactor;
  _hero->setScale(scale + engine::Vec3(scale.x < 0 ? -growth : growth, growth, 0));
}

void SpikeTrap::land() {
  _isActive = false;
  if (_heroModel && _isActuallyCushionInsteadOfSpikes) {
    _heroModel->finishCushionReaction();
  } else if (_heroModel) {
    _heroModel->finishSpikeTrapReaction();
  }
  const engine::Vec3 place = _hero->position();
  _hero->setScale(engine::Vec3(1));
  _hero->setPosition({place.x, outOfSight, place.z});
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_DoneResolvingSpikesOrCushion);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameRoundCompleted);
}

}  // namespace N_game
