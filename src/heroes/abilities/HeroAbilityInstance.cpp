#include "heroes/abilities/HeroAbilityInstance.h"

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/input/Control.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityCaster.h"
#include "hud/board/UIHeroAbilityTimer.h"
#include "hud/board/UIHeroRadialTarget.h"
#include "run/profile/Profile.h"

namespace N_game {
const char* HeroAbilityInstance::getControlTrigger() const {
  const bool areSwapped = Profile::singleton() && Profile::singleton()->abilityButtonsSwapped();
  return (index() == 0) != areSwapped ? "Ability1" : "Ability2";
}

void HeroAbilityInstance::registerEventListeners() {
  using Self = HeroAbilityInstance;
  events().join<&Self::onButtonHighlighted>(E_UIEvent::GameScreenButtonHightlighted, this);
  events().join<&Self::onButtonNotHighlighted>(E_UIEvent::GameScreenButtonNotHightlighted, this);
  events().join<&Self::onPresentationStarted>(E_GameEvent::EGE_ExclusivePresentationStarted, this);
  events().join<&Self::onPresentationCompleted>(E_GameEvent::EGE_ExclusivePresentationCompleted,
                                                this);
}

// --- Its button

void HeroAbilityInstance::holdOnScreen(bool isHeld) {
  _isPressedOnScreen |= isHeld && !_isHeldOnScreen;
  _isHeldOnScreen = isHeld;
}

bool HeroAbilityInstance::isHeld() const {
  return _isHeldOnScreen || Control::getAction(getControlTrigger());
}

bool HeroAbilityInstance::isAbilityRequested() {
  if (isCovered()) return false;  // a press waits until the menu is gone
  const bool isPressedOnScreen = std::exchange(_isPressedOnScreen, false);
  if (state() != E_State::ES_Inactive) return false;
  if (!isPressedOnScreen && !isRequestedByKey()) return false;
  _stillHeldFromLastCast = true;
  return true;
}

bool HeroAbilityInstance::isRequestedByKey() const {
  if (_mouseBlocked) return false;
  const char* key = getControlTrigger();
  const bool isHeldAnew =
      definition()->shouldDeactivateOnRelease && !_stillHeldFromLastCast && Control::getAction(key);
  return isHeldAnew || Control::getActionStarted(key);
}

void HeroAbilityInstance::refuse() {
  ++_refusals;
  AbilityInstance::refuse();
}

void HeroAbilityInstance::additionalProcessing() {
  if (!isHeld()) _stillHeldFromLastCast = false;
}

bool HeroAbilityInstance::canBeActivated() const {
  return isWindowOpen() && canPay() && AbilityInstance::canBeActivated();
}

bool HeroAbilityInstance::isWindowOpen() const {
  const bool isInPlay = ObjectMan::getHeroBase() && ObjectMan::getHeroBase()->isActive();
  switch (definition()->activationWindow) {
    case Ability::E_ActivationWindow::LoadedInBallista:
      return !isInPlay && Game::areInBallistaAbilitiesAllowed();
    case Ability::E_ActivationWindow::Falling:
      return isInPlay;
    case Ability::E_ActivationWindow::Anytime:
      return true;
    default:
      return false;
  }
}

// --- From start to end

void HeroAbilityInstance::activate() {
  _begunAt = owner()->object().worldPosition();
  AbilityInstance::activate();
  if (!isActive()) return;
  if (definition()->showAimReticle) {
    UIHeroRadialTarget::setActive(true, definition()->performanceTime,
                                  definition()->activationDirectionType);
  }
  if (definition()->showTimer) {
    UIHeroAbilityTimer::setActive(true, definition()->performanceTime,
                                  definition()->timeFrame == E_Time::ET_Simulation);
  }
}

// Whoever opens a menu while he aims hasn't let go: the skill is taken back, and costs nothing.
void HeroAbilityInstance::processPerformingState() {
  UIHeroRadialTarget::updateTargeting();
  if (_blockedByPresentation) return;
  if (isCovered()) return interrupt();
  AbilityInstance::processPerformingState();
}

bool HeroAbilityInstance::isCovered() const {
  return definition()->showAimReticle && OpenMenus::isAny(Menu::Pausing | Menu::Rules);
}

bool HeroAbilityInstance::shouldBeDeactivated() {
  const bool isReleased = Control::getActionEnded(getControlTrigger()) || !isHeld();
  if (definition()->shouldDeactivateOnRelease && isReleased && isFarEnough()) {
    _stillHeldFromLastCast = false;
    return true;
  }
  return AbilityInstance::shouldBeDeactivated();
}

bool HeroAbilityInstance::isFarEnough() const {
  const float way = glm::distance(owner()->object().worldPosition(), _begunAt);
  return way >= definition()->shortestWay;
}

void HeroAbilityInstance::deactivate(bool wasInterrupted) {
  AbilityInstance::deactivate(wasInterrupted);
  if (definition()->showAimReticle) {
    UIHeroRadialTarget::setActive(false, definition()->performanceTime,
                                  definition()->activationDirectionType);
  }
  if (definition()->showTimer) UIHeroAbilityTimer::setActive(false, definition()->performanceTime);
}

}  // namespace N_game
