#include "heroes/HeroSnowballCollisionHelper.h"

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ContactEvents.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Collider.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroBase.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<HeroSnowballCollisionHelper> registered{"HeroSnowballCollisionHelper"};

constexpr int bumpsThatSnowLasts = 35;  // without a new heap between them

using N_extensions::ListEx;

bool isSnow(const BoardActor* hero, const BoardActor* other, const PegDefinition* snow) {
  return hero && hero->hero() && other && other->peg() && other->peg()->definition() == snow;
}

}  // namespace

void HeroSnowballCollisionHelper::describe(engine::Describe<HeroSnowballCollisionHelper>& type) {
  using Self = HeroSnowballCollisionHelper;
  type.base<engine::Component>()
      .required("ballVisual", &Self::_ballVisual)
      .field("heroVisualsDoodads", &Self::_heroVisualsDoodads)
      .field("snowballPegDef", &Self::_snowballPegDef)
      .field("breakVFXToSpawn", &Self::_breakVFXToSpawn)
      .field("buffsThatClearSnowballs", &Self::_buffsThatClearSnowballs)
      .field("buffsThatClearSnowballsRadiusOnly", &Self::_buffsThatClearSnowballsRadiusOnly)
      .field("buffTypesThatPreventSnowballs", &Self::_buffTypesThatPreventSnowballs)
      .field("buffDefToBurnAwaySnowballs", &Self::_buffDefToBurnAwaySnowballs)
      .field("defaultScale", &Self::_defaultScale)
      .field("defaultMass", &Self::_defaultMass)
      .field("defaultVelocityScale", &Self::_defaultVelocityScale)
      .field("defaultRestitution", &Self::_defaultRestitution)
      .field("defaultRadius", &Self::_defaultRadius)
      .field("incrementRadiusAmount", &Self::_incrementRadiusAmount)
      .field("incrementMassAmount", &Self::_incrementMassAmount)
      .field("incrementVelocityScaleAmount", &Self::_incrementVelocityScaleAmount)
      .field("incrementRestitutionAmount", &Self::_incrementRestitutionAmount)
      .field("uiHeroMaxScale", &Self::_uiHeroMaxScale);
}

void HeroSnowballCollisionHelper::setPhysicsAssociations() {
  const HeroBase* hero = ObjectMan::getHeroBase();
  _collider = hero->object().get<engine::SphereCollider>();
  _enginePhysicsObject = hero->physics();
}

// --- Boards where it snows

void HeroSnowballCollisionHelper::onEnabled() {
  using Self = HeroSnowballCollisionHelper;
  resetWeight();
  _boardEvents.join<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart, this);
  _boardEvents.join<&Self::onBoardStart>(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete, this);
  if (_shouldSnowball) return listen();
  showSnowball(false);
}

void HeroSnowballCollisionHelper::onDisabled() {
  _boardEvents.leave();
  _snowEvents.leave();
}

void HeroSnowballCollisionHelper::onBoardStart() {
  const bool snowedBefore = _shouldSnowball;
  readRules();
  if (_shouldSnowball && !snowedBefore) listen();
  if (_shouldSnowball) return;
  showSnowball(false);
  _snowEvents.leave();
}

void HeroSnowballCollisionHelper::readRules() {
  _shouldSnowball = RuleMan::any(&RuleDefinition::enableSnowballing, RuleMan::Here);
  if (RuleMan::any(&RuleDefinition::disableModifyMass)) _isMassModifierDisabledByRule = true;
}

void HeroSnowballCollisionHelper::listen() {
  using Self = HeroSnowballCollisionHelper;
  using Event = E_GameEvent;
  _snowEvents.join<&Self::onCollision>(Event::EGE_ActorCollisionOnEnter, this);
  _snowEvents.join<&Self::onAbilityUsed>(Event::EGE_AbilityUsed, this);
  _snowEvents.join<&Self::onBuffApplied>(Event::EGE_BuffApplied, this);
  _snowEvents.join<&Self::onBuffRemoved>(Event::EGE_BuffRemoved, this);
  _snowEvents.join<&Self::onHeroStuckBoostTriggered>(Event::EGE_HeroStuckBoostTriggered, this);
  _snowEvents.join<&Self::onPreHeroReachedExit>(Event::EGE_PreHeroReachedExit, this);
  _snowEvents.join<&Self::onHeroCollision>(Event::EGE_HeroCollision, this);
  _snowEvents.join<&Self::onHeroLaunchCompleted>(Event::EGE_HeroLaunchCompleted, this);
}

// --- Growing

void HeroSnowballCollisionHelper::onCollision(const ActorCollisionOnEnterData& meeting) {
  const BoardActor* one = meeting.actor0.get();
  const BoardActor* other = meeting.actor1.get();
  const bool isSnowHit = isSnow(one, other, _snowballPegDef) || isSnow(other, one, _snowballPegDef);
  if (!isSnowHit || _ignoreSnowballs) return;
  addSnowball(1);
  _nonSnowballCollisionCount = 0;
}

void HeroSnowballCollisionHelper::addSnowball(int amount) {
  if (amount < 0 && isSnowballShown() && _ballVisual->scale().x <= _defaultScale) {
    return clearSnowballs(true);
  }
  const auto steps = static_cast<float>(amount);
  const float grown = _incrementRadiusAmount * steps;
  showSnowball(true);
  _ballVisual->setScale(_ballVisual->scale() + engine::Vec3(grown));
  if (!_enginePhysicsObject) {
    _ballVisual->setScale(glm::min(_ballVisual->scale(), engine::Vec3(_uiHeroMaxScale)));
    return;
  }
  _collider->setRadius(_collider->radius() + grown);
  if (!_isMassModifierDisabledByRule) {
    _currentMass += _incrementMassAmount * steps;
    _currentVelocityScale += _incrementVelocityScaleAmount * steps;
    _currentRestitution += _incrementRestitutionAmount * steps;
  }
  rebuildBody(_currentVelocityScale);
}

// A body keeps the shape that the collider had when it was made, so it is made anew. Not for a hero
// who isn't in the air, or whom a skill moves by hand: he gets a new body when he is let go.
void HeroSnowballCollisionHelper::rebuildBody(float velocityScale) {
  if (!_enginePhysicsObject->isEnabled()) return;
  const engine::Vec3 velocity = _enginePhysicsObject->getLinearVelocity();
  _enginePhysicsObject->restart();
  if (_isMassModifierDisabledByRule) return _enginePhysicsObject->setLinearVelocity(velocity);
  _enginePhysicsObject->setMass(_currentMass);
  _enginePhysicsObject->setRestitution(_currentRestitution);
  _enginePhysicsObject->setLinearVelocity(velocity * velocityScale);
}

void HeroSnowballCollisionHelper::onHeroLaunchCompleted() {
  if (_enginePhysicsObject && _currentMass != _defaultMass) rebuildBody(_currentVelocityScale);
}

// --- Breaking

void HeroSnowballCollisionHelper::clearSnowballs(bool shouldResetMassAndRestitution) {
  if (!isSnowballShown()) return;
  breakSnowball();
  resetBody(shouldResetMassAndRestitution);
}

void HeroSnowballCollisionHelper::breakSnowball() {
  if (!_enginePhysicsObject) return showSnowball(false);  // on a panel
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroSnowballCleared);
  if (_breakVFXToSpawn) {
    engine::current().instantiate(*_breakVFXToSpawn, _ballVisual->worldPosition(),
                                  engine::noRotation);
  }
  showSnowball(false);
}

void HeroSnowballCollisionHelper::showSnowball(bool isShown) {
  if (_ballVisual) {
    if (!isShown) _ballVisual->setScale(engine::Vec3(_defaultScale));
    _ballVisual->setActive(isShown);
  }
  if (_heroVisualsDoodads) _heroVisualsDoodads->setActive(isShown);
}

void HeroSnowballCollisionHelper::resetBody(bool shouldResetMassAndRestitution) {
  if (!_enginePhysicsObject) return;
  _collider->setRadius(_defaultRadius);
  if (shouldResetMassAndRestitution && !_isMassModifierDisabledByRule) resetWeight();
  rebuildBody(1);
}

void HeroSnowballCollisionHelper::resetWeight() {
  _currentMass = _defaultMass;
  _currentVelocityScale = _defaultVelocityScale;
  _currentRestitution = _defaultRestitution;
}

void HeroSnowballCollisionHelper::onPreHeroReachedExit() {
  if (isSnowballShown()) breakSnowball();
  resetBody(true);
}

void HeroSnowballCollisionHelper::onHeroCollision() {
  if (++_nonSnowballCollisionCount <= bumpsThatSnowLasts) return;
  clearSnowballs(true);
  _nonSnowballCollisionCount = 0;
}

void HeroSnowballCollisionHelper::onAbilityUsed(const AbilityUsedData& use) {
  if (use.user && use.user->hero()) clearSnowballs(true);
}

void HeroSnowballCollisionHelper::onBuffApplied(const BuffAppliedData& buff) {
  if (!buff.target || !buff.target->hero()) return;
  const auto isIt = [&](const BuffDefinition* listed) {
    return listed && (listed == buff.definition || listed == buff.childDefinition);
  };
  for (const BuffDefinition* listed : _buffsThatClearSnowballs) {
    if (isIt(listed)) clearFor(*listed, true);
  }
  for (const BuffDefinition* listed : _buffsThatClearSnowballsRadiusOnly) {
    if (isIt(listed)) clearFor(*listed, false);
  }
  const bool isInTheAir = _enginePhysicsObject && _enginePhysicsObject->isEnabled();
  if (isIt(_buffDefToBurnAwaySnowballs) && isInTheAir && isSnowballShown()) addSnowball(-1);
}

void HeroSnowballCollisionHelper::clearFor(const BuffDefinition& buff,
                                           bool shouldResetMassAndRestitution) {
  clearSnowballs(shouldResetMassAndRestitution);
  for (const BuffDefinition::E_Type type : _buffTypesThatPreventSnowballs) {
    if (buff.hasType(type)) _ignoreSnowballs = true;
  }
}

void HeroSnowballCollisionHelper::onBuffRemoved() {
  const auto& types = _buffTypesThatPreventSnowballs;
  _ignoreSnowballs =
      std::any_of(types.begin(), types.end(),
                  [](BuffDefinition::E_Type type) {
                    return BuffMan::getStacksAppliedTo(ObjectMan::getHeroActor(), type) > 0;
                  }) &&
      _ignoreSnowballs;
}

}  // namespace N_game
