#include "hud/frame/UIHoverTextController.h"

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/input/Control.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "hud/frame/BigUI.h"
#include "hud/frame/HoverOnData.h"

namespace N_game {
namespace {

const engine::Registered<UIHoverTextController> registered{"UIHoverTextController"};

}  // namespace

void UIHoverTextController::describe(engine::Describe<UIHoverTextController>& type) {
  using Self = UIHoverTextController;
  type.base<engine::Component>()
      .required("parent", &Self::_parent)
      .required("text", &Self::_text)
      .field("card", &Self::_card)
      .field("margin", &Self::_margin)
      .field("leftSideOffset", &Self::_leftSideOffset)
      .field("bigUIOffsetX", &Self::_bigUIOffsetX)
      .field("bigUIOffsetY", &Self::_bigUIOffsetY);
}

void UIHoverTextController::onCreated() { hide(); }

void UIHoverTextController::onEnabled() {
  using Self = UIHoverTextController;
  _events.join<&Self::onHoverTextOn>(E_UIEvent::HoverTextOn, this);
  _events.join<&Self::onHoverTextOff>(E_UIEvent::HoverTextOff, this);
  _events.join<&Self::onBallLaunch>(E_GameEvent::EGE_HeroLaunchStarted, this);
  _events.join<&Self::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
}

void UIHoverTextController::onFrame(float) {
  const engine::Vec2 mouse = engine::services().input.mousePosition();
  const bool moves = std::exchange(_mouse, mouse) != mouse;
  if (!_active || Control::getLastActiveDevice() != E_Device::KeyboardMouse) return;
  if (moves) _parent->setActive(true);
  const engine::Camera* camera = engine::Camera::showing(*_parent);
  if (camera) moveTo(camera->toWorld(mouse));
}

// Near the window's edge it stops before it would leave; at the lower one it changes to the other
// side of what it explains.
void UIHoverTextController::moveTo(const engine::Vec3& place) {
  engine::Vec3 end = getFinalPosition(place);
  const engine::Camera* camera = engine::Camera::showing(*_parent);
  const auto* card = _parent->getInChildren<engine::Drawable>();
  if (camera && card) {
    const engine::Vec2 aside(card->object().worldPosition() - _parent->worldPosition());
    const engine::Vec2 least = camera->view().least - card->bounds().least - aside;
    const engine::Vec2 most = camera->view().most - card->bounds().most - aside;
    if (end.y < least.y) end.y -= 2 * aside.y;
    end = engine::Vec3(glm::max(least, glm::min(engine::Vec2(end), most)), 0);
  }
  _parent->setWorldPosition(end);
}

// When something new appears under a resting mouse, such as a new board, it isn't explained until
// the mouse moves.
void UIHoverTextController::onHoverTextOn(const HoverOnData& caption) {
  if (_blocked) return;
  _active = true;
  _text->setText(caption.text);
  fitCard();
  _parent->setActive(caption.isForRestingMouse ||
                     Control::getLastActiveDevice() != E_Device::KeyboardMouse);
  moveTo({caption.position, 0});
}

void UIHoverTextController::fitCard() {
  constexpr float belowPointer = 5;  // units
  if (!_card) return;
  const float height = _text->measure().y + 2 * _margin;
  _card->setSize({_card->size().x, height});
  _card->object().setPosition({0, -belowPointer - height / 2, 0});
}

// The next caption may be asked for before the last one is given up: that must not hide the new
// one.
void UIHoverTextController::onHoverTextOff(const HoverOnData& caption) {
  if (_text->text() == caption.text) hide();
}

void UIHoverTextController::onBallLaunch() {
  hide();
  _blocked = true;
}

void UIHoverTextController::hide() {
  _active = false;
  _parent->setActive(false);
}

engine::Vec3 UIHoverTextController::getFinalPosition(const engine::Vec3& startPosition) const {
  constexpr float moreOnTheRight = 20;  // units farther inward than on the left
  const float x = startPosition.x > 0 ? startPosition.x + _leftSideOffset : startPosition.x;
  const float y = startPosition.y;
  if (!needsBigUI()) {
    const float offset = _bigUIOffsetX / 10;
    return {startPosition.x >= 0 ? x - offset : x + offset, y, 0};
  }
  const bool isOnTheRight = startPosition.x > 0;
  return {isOnTheRight ? x - (_bigUIOffsetX + moreOnTheRight) : x + _bigUIOffsetX,
          y + _bigUIOffsetY, 0};
}

}  // namespace N_game
