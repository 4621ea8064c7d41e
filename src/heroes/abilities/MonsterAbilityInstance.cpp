#include "heroes/abilities/MonsterAbilityInstance.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroBase.h"
#include "heroes/abilities/AbilityEvents.h"

namespace N_game {
namespace {

using Window = Ability::E_ActivationWindow;

}  // namespace

void MonsterAbilityInstance::registerEventListeners() {
  using Self = MonsterAbilityInstance;
  if (definition()->activationWindow == Window::LoadedInBallista) {
    events().join<&Self::requestAbilityUse>(E_GameEvent::EGE_RoundBeginning, this);
    events().join<&Self::dropRequest>(E_GameEvent::EGE_HeroLaunchStarted, this);
  }
  if (definition()->clearPendingRequestOnOtherAbilityUse) {
    events().join<&Self::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed, this);
  }
}

void MonsterAbilityInstance::onAbilityUsed(const AbilityUsedData& use) {
  if (use.user == owner()) dropRequest();
}

bool MonsterAbilityInstance::isAbilityRequested() {
  const HeroBase* hero = ObjectMan::getHeroBase();
  const bool isTime = definition()->activationWindow == Window::Falling && hero && hero->isActive();
  return isTime || _hasUseRequestPending || AbilityInstance::isAbilityRequested();
}

bool MonsterAbilityInstance::isModelIdle() const {
  const PegModel* model = owner()->peg()->model();
  return !model || model->isIdle();
}

bool MonsterAbilityInstance::canBeActivated() const {
  const IDamageable* damageable = owner()->damageable();
  if (damageable && !damageable->isAlive()) return false;
  if (definition()->requiresIdleState && !isModelIdle()) return false;
  const float reach = definition()->requiredProximityToHero;
  const HeroBase* hero = ObjectMan::getHeroBase();
  const bool isFar =
      reach > 0.001f && hero &&
      glm::distance(hero->object().worldPosition(), owner()->object().worldPosition()) > reach;
  return !isFar && AbilityInstance::canBeActivated();
}

void MonsterAbilityInstance::activate() {
  dropRequest();
  AbilityInstance::activate();
}

}  // namespace N_game
