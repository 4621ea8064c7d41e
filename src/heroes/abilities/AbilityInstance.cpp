#include "heroes/abilities/AbilityInstance.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "heroes/Damage.h"
#include "heroes/HeroBase.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/dryad/EntangleAbilityHelper.h"
#include "heroes/dryad/SproutManager.h"
#include "heroes/stats/TextAmounts.h"
#include "hud/board/UIHeroRadialTarget.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

using N_extensions::ListEx;
using Phase = E_ActionActivationPhase;

bool isHeroInPlay() {
  const HeroBase* hero = ObjectMan::getHeroBase();
  return hero && hero->isActive();
}

engine::Vec2 heroVelocity() {
  const HeroBase* hero = ObjectMan::getHeroBase();
  return hero && hero->physics() ? engine::Vec2(hero->physics()->getLinearVelocity())
                                 : engine::Vec2(0);
}

}  // namespace

AbilityInstance::AbilityInstance(const Ability* definition, BonusProperties bonusProperties,
                                 int level, int index)
    : OwnedAsset(definition, std::move(bonusProperties), level), _index(index) {
  reset();
}

void AbilityInstance::reset() {
  _state = E_State::ES_Inactive;
  _timeInState = 0;
  _initialActivationDelay = definition()->initialActivationDelay;
  _activeActionActivators.clear();
  _targetedMonsters.forget();
}

// --- In a slot

void AbilityInstance::setOwner(BoardActor* owner) {
  _events.leave();
  _owner = owner;
  if (owner) registerEventListeners();
}

void AbilityInstance::applyTo(BoardActor& owner) {
  setOwner(&owner);
  playEquipActions(definition()->equipActions, BonusProperty::applyToHero);
}

void AbilityInstance::removeFrom(BoardActor&) {
  playEquipActions(definition()->unequipActions, BonusProperty::removeFromHero);
  setOwner(nullptr);
}

void AbilityInstance::playEquipActions(const std::vector<Ability::ConditionalAction>& actions,
                                       decltype(BonusProperty::applyToHero)& change) const {
  if (!_owner || !_owner->hero()) return;
  BoardEventContext context;
  for (const ContextKey& key : {ContextNamespace::KEY_SELF, ContextNamespace::KEY_TARGET,
                                ContextNamespace::KEY_SOURCE, ContextNamespace::KEY_INSTIGATOR}) {
    context.set(key, _owner);
  }
  context.set(ContextNamespace::KEY_LEVEL, level());
  _owner->applyContextEntries(context);
  for (const auto& [condition, action] : actions) {
    if (!condition || condition->evaluate(context)) action->trigger(context);
  }
  change(bonusProperties(), *_owner, context);
}

// --- One frame

void AbilityInstance::process(float deltaGameTime, float deltaSimTime) {
  const float time =
      definition()->timeFrame == E_Time::ET_Simulation ? deltaSimTime : deltaGameTime;
  _timeInState += time;
  if (_initialActivationDelay > 0) _initialActivationDelay -= time;
  if (isAbilityRequested()) {
    if (canBeActivated()) {
      activate();
    } else {
      refuse();
    }
  }
  if (_state == E_State::ES_Performing) processPerformingState();
  if (_state == E_State::ES_Cooldown) processCooldownState();
  processActivators(deltaGameTime, deltaSimTime);
  additionalProcessing();
}

bool AbilityInstance::isAbilityRequested() { return definition()->shouldContinuouslyRequestUse; }

bool AbilityInstance::canBeActivated() const {
  const AbilityCaster* caster = _owner ? _owner->abilityCaster() : nullptr;
  const auto& pegs = definition()->requiresPegs;
  return _state == E_State::ES_Inactive && caster && !caster->isCastingBlocked() &&
         caster->canUseAbility() &&
         std::all_of(pegs.begin(), pegs.end(), ObjectMan::hasActivePeg) && areConditionsMet() &&
         _initialActivationDelay <= 0;
}

bool AbilityInstance::areConditionsMet() const {
  const auto& conditions = definition()->requiredConditionsForActivation;
  if (conditions.empty()) return true;
  BoardEventContext context;
  context.set(ContextNamespace::KEY_SELF, _owner);
  context.set(ContextNamespace::KEY_SOURCE, _owner);
  _owner->applyContextEntries(context);
  return std::all_of(conditions.begin(), conditions.end(),
                     [&](const Condition* condition) { return condition->evaluate(context); });
}

void AbilityInstance::processPerformingState() {
  if (shouldBeDeactivated()) deactivate(false);
}

bool AbilityInstance::shouldBeDeactivated() {
  return definition()->performanceDurationType == Ability::E_PerformanceDurationType::Timed &&
         _timeInState >= definition()->performanceTime;
}

float AbilityInstance::cooldownTime() const {
  const BuffDefinition* otherwise = definition()->buffToUseAltCooldown;
  const bool isOtherwise = otherwise && BuffMan::hasBuffApplied(_owner.get(), otherwise, "");
  return isOtherwise ? definition()->altCooldownTime : definition()->cooldownTime;
}

float AbilityInstance::cooldownLeft() const {
  const float whole = _state == E_State::ES_Cooldown ? cooldownTime() : 0;
  return whole > 0 ? std::clamp(1 - _timeInState / whole, 0.0f, 1.0f) : 0;
}

void AbilityInstance::processCooldownState() {
  if (_timeInState < cooldownTime()) return;
  _state = E_State::ES_Inactive;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityReady,
                                 AbilityReadyData{.user = _owner, .ability = definition()});
}

// Walks a copy, since an action may end this ability, which takes activators off the list.
void AbilityInstance::processActivators(float deltaGameTime, float deltaSimTime) {
  for (const auto& activator : std::vector(_activeActionActivators)) {
    if (!ListEx::Contains(_activeActionActivators, activator)) continue;
    activator->process(deltaGameTime, deltaSimTime);
    if (!activator->wasInterrupted() && activator->isComplete()) activator->complete();
  }
  std::erase_if(_activeActionActivators,
                [](const auto& activator) { return activator->isComplete(); });
}

// --- From start to end

void AbilityInstance::activate() {
  const bool needsMonster = definition()->activationDirectionType ==
                            Ability::E_ActivationDirectionType::TowardNearestMonster;
  if (needsMonster && getNearestMonsterDirection() == engine::Vec2(0)) {
    return playUnavailableSound();
  }
  if (definition()->manaCostEvent == Ability::E_ManaCostEvent::Activation) payCost();
  _state = E_State::ES_Performing;
  _timeInState = 0;
  if (definition()->abilityUseTrigger == Ability::E_AbilityUseTrigger::OnActivation) {
    announceUse();
    _isPaymentDue = definition()->manaCostEvent == Ability::E_ManaCostEvent::Deactivation;
  }
  playPatterns(Phase::AbilityActivated, definition()->activationActionPatterns);
}

void AbilityInstance::announceUse() const {
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_AbilityUsed,
      AbilityUsedData{.user = _owner, .ability = definition(), .isAimedAgain = _isPaymentDue});
}

void AbilityInstance::onRoundReset() {
  _targetedMonsters.forget();
  _isPaymentDue = false;
}

void AbilityInstance::playPatterns(Phase phase, const Patterns& patterns) {
  for (const ActionPattern* pattern : patterns) activateActionPattern(phase, *pattern);
}

void AbilityInstance::activateActionPattern(Phase phase, const ActionPattern& pattern) {
  if (!_owner) return;
  const auto activator = std::make_shared<ActionActivator>(
      *_owner, level(), _targetedMonsters, phase, pattern, getActivationDirection());
  activator->activate();
  const bool isUse =
      definition()->abilityUseTrigger == Ability::E_AbilityUseTrigger::OnSpecifiedActionPattern;
  if (isUse && pattern.shouldTriggerAbilityUsedEvent()) announceUse();
  _activeActionActivators.push_back(activator);
}

void AbilityInstance::interrupt() {
  if (!isActive()) return;
  playPatterns(Phase::AbilityInterrupted, definition()->interruptionActionPatterns);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityInterrupted,
                                 engine::Ref<engine::Living>(_owner));
  deactivate(true);
}

bool AbilityInstance::hasLostTarget() const {
  const HeroBase* hero = ObjectMan::getHeroBase();
  if (!hero) return false;
  const SproutManager* garden = hero->sproutManager();
  const EntangleAbilityHelper* ivy = hero->entangleHelper();
  return (definition()->requiresValidSproutTarget && garden && !garden->hasValidSproutTarget()) ||
         (definition()->requiresValidGoldPotTarget && ivy && !ivy->hasValidPotTarget());
}

void AbilityInstance::deactivate(bool wasInterrupted) {
  if (hasLostTarget()) {
    playPatterns(Phase::AbilityInterrupted, definition()->interruptionActionPatterns);
    wasInterrupted = true;
  }
  const bool isPaidNow = definition()->manaCostEvent == Ability::E_ManaCostEvent::Deactivation;
  if (isPaidNow && !wasInterrupted) payCost();
  UIEventDispatcher::fireEvent(E_UIEvent::DruidFineAimHintDisable);
  _timeInState = 0;
  _state = E_State::ES_Cooldown;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityDeactivated,
                                 AbilityDeactivatedData{.user = _owner, .ability = definition()});
  endActivation(wasInterrupted);
  for (const ActionPattern* pattern : definition()->deactivationActionPatterns) {
    if (wasInterrupted && !pattern->shouldActivateOnInterrupt()) continue;
    activateActionPattern(Phase::AbilityDeactivated, *pattern);
  }
}

void AbilityInstance::endActivation(bool wasInterrupted) {
  const auto isOfActivation = [](const auto& activator) {
    return activator->activationPhase() == Phase::AbilityActivated;
  };
  const auto activators = _activeActionActivators;
  std::erase_if(_activeActionActivators, isOfActivation);
  for (const auto& activator : activators) {
    if (isOfActivation(activator)) activator->deactivate(wasInterrupted);
  }
}

// --- Cost

bool AbilityInstance::doSkillsCostHealth() {
  return RuleMan::any(&RuleDefinition::shouldAbilitiesCostHealth);
}

bool AbilityInstance::shouldUseHealthInsteadOfMana() const {
  return _owner && _owner->hero() && doSkillsCostHealth();
}

int AbilityInstance::calculateCost() const {
  if (shouldUseHealthInsteadOfMana())
    return static_cast<int>(healthCostShare * _owner->maxHealth());
  return static_cast<int>(definition()->manaCost.getValue(level()));
}

bool AbilityInstance::canPay() const {
  const float left = shouldUseHealthInsteadOfMana() ? _owner->health() : _owner->mana();
  return left >= static_cast<float>(calculateCost());
}

// A cost in health counts as damage, so the hero may dodge a part of it.
void AbilityInstance::payCost() {
  _isPaymentDue = false;
  if (!_owner) return;
  auto cost = static_cast<float>(calculateCost());
  if (!shouldUseHealthInsteadOfMana()) {
    return _owner->modifyMana({.reason = E_ManaModificationReason::AbilityUse,
                               .amount = -cost,
                               .instigator = _owner,
                               .source = _owner,
                               .target = _owner});
  }
  cost = Damage::afterDodge(*_owner, cost);
  _owner->modifyHealth({.reason = E_HealthModificationReason::Ability,
                        .amount = -cost,
                        .instigator = _owner,
                        .source = _owner,
                        .target = _owner});
}

// The player hears why. Monsters wait for their turn without a word.
void AbilityInstance::refuse() {
  if (!_owner || !_owner->hero() || !isHeroInPlay()) return;
  if (!canPay()) {
    const bool costsHealth = shouldUseHealthInsteadOfMana();
    using Reason = AbilityUseFailedData::E_Reason;
    const GameDefinition& game = GameParams::definition();
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_AbilityUseFailed,
        AbilityUseFailedData{costsHealth ? Reason::InsufficientHealth : Reason::InsufficientMana});
    CalloutMan::spawnCallout(costsHealth ? game.noHealthCallout : game.noManaCallout, _owner.get(),
                             "");
  }
  playUnavailableSound();
}

void AbilityInstance::playUnavailableSound() const {
  AudioMan* audio = AudioMan::singleton();
  if (!audio || !_owner || !_owner->hero() || !isHeroInPlay()) return;
  audio->playSFXClip(audio->unavailableClip(), 1, 1, 1, false);
}

// --- Aim

engine::Vec2 AbilityInstance::getActivationDirection() const {
  using Direction = Ability::E_ActivationDirectionType;
  switch (definition()->activationDirectionType) {
    case Direction::HeroRadialTarget:
    case Direction::TreeStrideTarget:
    case Direction::ThornBlastTarget:
    case Direction::EntangleTarget:
      return engine::directionOf(UIHeroRadialTarget::lastBestInput());
    case Direction::TowardNearestMonster:
      return getNearestMonsterDirection();
    case Direction::ContextSceneObjectRotation: {
      const ContextEntry* entry =
          _owner->findContextEntry(definition()->rotationSceneObjectContextKey);
      const engine::SceneObject* object = entry ? entry->getSceneObjectValue() : nullptr;
      if (!object) return engine::Vec2(0);
      return engine::Vec2(object->worldRotation() * engine::Vec3(1, 0, 0));
    }
    case Direction::ForwardUpHeroRelative:
      return engine::directionOf(engine::Vec2(heroVelocity().x >= 0 ? 1 : -1, 1));
    case Direction::HeroDirection:
      return engine::directionOf(heroVelocity());
    default:
      return engine::Vec2(0);
  }
}

engine::Vec2 AbilityInstance::getNearestMonsterDirection() const {
  const engine::Vec3 place = _owner->object().worldPosition();
  ObjectMan::Actors ignored;
  if (_owner->peg()) ignored.push_back(_owner.get());
  const PegState* target = nullptr;
  if (definition()->onlyUseAdditionalTargetsIfNoPrimaryTargetsAlive) {
    target = ObjectMan::getNearestMonsterPeg(place, ignored);
  }
  if (!target) {
    target =
        ObjectMan::getNearestMonsterPeg(place, ignored, definition()->additionalPegDefsToTarget);
  }
  return target ? engine::directionOf(engine::Vec2(target->object().worldPosition() - place))
                : engine::Vec2(0);
}

// --- Texts

std::string AbilityInstance::describeAt(int level) const {
  std::vector<const Stat*> stats;
  definition()->getStats(stats);
  TextAmounts amounts(level);
  amounts.add(stats);
  amounts.add("WISPCOUNT", level + 2);
  amounts.add("seconds", static_cast<int>(definition()->performanceTime));
  return amounts.fill(definition()->playerFacingDescription(), definition()->stringVariableID);
}

std::string AbilityInstance::getBonusPropertyDescriptions() const {
  std::vector<const Stat*> stats;
  definition()->getStats(stats);
  return describeBonusProperties(stats);
}

}  // namespace N_game
