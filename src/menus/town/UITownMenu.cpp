#include "menus/town/UITownMenu.h"

#include "app/events/E_GameEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<UITownMenu> registered{"UITownMenu"};

constexpr float timeToArrive = 0.2f;  // seconds
constexpr float enoughToWalk = 0.2f;  // of the stick
constexpr float framesPerSecond = 60;
constexpr int goldForDevelopers = 2000;

}  // namespace

void UITownMenu::PanningObject::describe(engine::Describe<PanningObject>& type) {
  type.required("panningObject", &PanningObject::panningObject)
      .required("speed", &PanningObject::speed);
}

void UITownMenu::describe(engine::Describe<UITownMenu>& type) {
  using Self = UITownMenu;
  type.base<engine::Component>()
      .required("panningObjects", &Self::_panningObjects)
      .required("hero", &Self::_hero)
      .required("shops", &Self::_shops)
      .required("shopXPosTargets", &Self::_shopXPosTargets)
      .required("startRunPrompt", &Self::_startRunPrompt)
      .required("goldDisplayText", &Self::_goldDisplayText)
      .required("leftBounds", &Self::_leftBounds)
      .required("rightBounds", &Self::_rightBounds)
      .field("enteringLerpTime", &Self::_enteringLerpTime)
      .method("select", &Self::select)
      .method("walk", static_cast<void (Self::*)(float)>(&Self::walk))
      .check<&Self::check>();
}

void UITownMenu::check(const engine::Value& where) const {
  if (_shopXPosTargets.size() != _shops.size()) where.fail("each shop has its place in the street");
}

void UITownMenu::onCreated() {
  for (int i = 0; i < std::ssize(_shops); ++i) _shops[i]->initialize(i);
  Control::setActionSet("Menu");
  refreshGoldDisplay();
  _events.join<&UITownMenu::refreshGoldDisplay>(E_GameEvent::EGE_ScoreModified, this);
  callLater(timeToArrive, engine::Delegate<>::to<&UITownMenu::bringInTheHero>(this));
}

void UITownMenu::refreshGoldDisplay() {
  _goldDisplayText->setText("$" + std::to_string(Profile::singleton()->loot()));
}

// --- The hero

void UITownMenu::setHeroTrigger(const std::string& name) const {
  if (engine::Animator* hero = _hero->getHeroAnimator()) hero->setTrigger(name);
}

void UITownMenu::setHeroWalking(bool isWalking) const {
  if (engine::Animator* hero = _hero->getHeroAnimator()) hero->setBool("TownWalking", isWalking);
}

// --- The street

void UITownMenu::onFrame(float time) {
  if (_enteringLerpActive) slide(time);
  if (!_hasFocus) return;
  setHeroWalking(walk(Control::get2DAction("MenuNavigate").x + _heldWay, time));
  if (Control::getActionStarted("MenuConfirm")) {
    select();
  } else if (!GameParams::disableDebugCheats() && Control::getActionStarted("MenuButton2")) {
    Profile::singleton()->modifyLoot(goldForDevelopers);
  }
}

bool UITownMenu::walk(float way, float time) {
  const float x = object().position().x;
  const bool goesRight = way > enoughToWalk && x > _leftBounds;
  const bool goesLeft = way < -enoughToWalk && x < _rightBounds;
  if (!goesRight && !goesLeft) return false;
  for (const PanningObject& layer : _panningObjects) {
    const float step = layer.speed * time * framesPerSecond;
    const engine::Vec3 place = layer.panningObject->position();
    layer.panningObject->setPosition(place + engine::Vec3(goesRight ? -step : step, 0, 0));
  }
  return true;
}

void UITownMenu::slide(float time) {
  _enteringLerpTimer += time;
  engine::Vec3 place = object().position();
  const float part = std::clamp(_enteringLerpTimer / _enteringLerpTime, 0.0f, 1.0f);
  place.x += (_shopXPosTargets[_selectionIndex] - place.x) * part;
  object().setPosition(place);
  if (_enteringLerpTimer < _enteringLerpTime) return;
  _enteringLerpActive = false;
  _enteringLerpTimer = 0;
}

void UITownMenu::setSelectionActive(int index, bool active) {
  _selectionIndex = index;
  _selectionActive = active;
  if (isGate(index)) {
    _startRunPrompt->setActive(active);
  } else {
    _shops[index]->togglePrompt(active);
  }
}

void UITownMenu::select() {
  if (!_hasFocus || !_selectionActive) return;
  if (isGate(_selectionIndex)) return leave();
  UITownShopMenu& shop = *_shops[_selectionIndex];
  shop.initializeItems();
  shop.enterShop();
  _hasFocus = false;
  _enteringLerpActive = true;
  setHeroWalking(false);
  setHeroTrigger("TownEnterShop");
}

void UITownMenu::leave() {
  _hasFocus = false;
  setHeroWalking(false);
  setHeroTrigger("TownEmbark");
  Profile& profile = *Profile::singleton();
  profile.modifyLoot(-profile.loot());
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TownMenuLaunchTriggered);
}

void UITownMenu::giveFocusToTownMenu() {
  setHeroTrigger("TownExitShop");
  _hasFocus = true;
}

}  // namespace N_game
