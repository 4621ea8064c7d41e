#include "hud/frame/UIHoverTextController.h"

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/input/Control.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "hud/frame/BigUI.h"
#include "hud/frame/HoverOnData.h"
#include "hud/frame/PanelPlace.h"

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
      .field("bigUIOffsetY", &Self::_bigUIOffsetY)
      .field("boardSize", &Self::_boardSize)
      .field("widthInWing", &Self::_widthInWing)
      .field("cornerInWing", &Self::_cornerInWing)
      .field("stackedOn", &Self::_stackedOn)
      .field("listWidth", &Self::_listWidth);
}

void UIHoverTextController::onCreated() {
  if (_card) _widthAtMouse = _card->size().x;
  hide();
}

void UIHoverTextController::onEnabled() {
  using Self = UIHoverTextController;
  _events.join<&Self::onHoverTextOn>(E_UIEvent::HoverTextOn, this);
  _events.join<&Self::onHoverTextOff>(E_UIEvent::HoverTextOff, this);
  _events.join<&Self::onBallLaunch>(E_GameEvent::EGE_HeroLaunchStarted, this);
  _events.join<&Self::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
}

void UIHoverTextController::onFrame(float) {
  const bool hasMouseMoved = isMouseMoving();
  _mouse = engine::services().input.mousePosition();
  if (!_active || Control::getLastActiveDevice() != E_Device::KeyboardMouse) return;
  if (hasMouseMoved) _parent->setActive(true);
  const engine::Camera* camera = engine::Camera::showing(*_parent);
  if (!camera) return;
  const engine::Vec2 mouse = engine::services().input.mousePosition();
  moveTo(camera->toWorld(mouse));
}

// Near the window's edge it stops before it would leave; at the lower one it changes to the other
// side of what it explains.
void UIHoverTextController::moveTo(const engine::Vec3& place) {
  engine::Vec3 end = getFinalPosition(place);
  const engine::Camera* camera = engine::Camera::showing(*_parent);
  if (camera && _isInWing) {
    return _parent->setWorldPosition(engine::Vec3(placeInWing(*camera), 0));
  }
  const auto* card = _parent->getInChildren<engine::Drawable>();
  if (camera && card) {
    const engine::Vec2 aside(card->object().worldPosition() - _parent->worldPosition());
    const engine::Vec2 least = camera->view().least - card->bounds().least - aside;
    engine::Vec2 most = camera->view().most - card->bounds().most - aside;
    if (_isOfList) most.x -= _listWidth;
    if (end.y < least.y) end.y -= 2 * aside.y;
    end = engine::Vec3(glm::max(least, glm::min(engine::Vec2(end), most)), 0);
  }
  _parent->setWorldPosition(end);
}

void UIHoverTextController::onHoverTextOn(const HoverOnData& caption) {
  if (_blocked) return;
  chooseSide(caption);
  _active = true;
  _text->setText(caption.text);
  fitCard();
  _parent->setActive(caption.isWaitedFor || isAskedFor());
  moveTo({caption.position, 0});
}

void UIHoverTextController::chooseSide(const HoverOnData& caption) {
  _isOfList = caption.isOfList;
  const engine::Camera* camera = engine::Camera::showing(*_parent);
  if (!_card || !camera || _widthInWing <= 0) return;
  const float wing = roomAroundBoard(camera->view(), _boardSize).x / 2;
  const bool isOfBoard = caption.isOfSkill || (caption.isWaitedFor && !caption.isOfList);
  _isInWing = isOfBoard && wing >= _widthInWing + _cornerInWing.x;
  const float width = _isInWing ? _widthInWing : _widthAtMouse;
  _text->setWidth(_text->width() + width - _card->size().x);
  _card->setSize({width, _card->size().y});
}

engine::Vec2 UIHoverTextController::placeInWing(const engine::Camera& camera) const {
  engine::Vec2 corner = camera.view().least + _cornerInWing;
  if (_stackedOn && _stackedOn->isEnabled() && _stackedOn->object().isActiveInScene()) {
    const engine::Rect other = _stackedOn->bounds();
    const auto heightOf = [&](float y) { return _stackedOn->object().toWorld({0, y, 0}).y; };
    const bool isThere = heightOf(other.least.y) < corner.y + _card->size().y;
    if (isThere) corner.y = std::max(corner.y, heightOf(other.most.y));
  }
  return corner + _card->size() / 2.0f - engine::Vec2(_card->object().position());
}

// As high as its text, from the same upper edge on.
void UIHoverTextController::fitCard() {
  if (!_card || _margin <= 0) return;
  if (!_cardTop) _cardTop = _card->object().position().y + _card->size().y / 2;
  const float height = _text->measure().y + 2 * _margin;
  _card->setSize({_card->size().x, height});
  _card->object().setPosition({_card->object().position().x, *_cardTop - height / 2, 0});
}

// What comes to lie under a resting mouse, such as a new board, explains nothing yet.
bool UIHoverTextController::isAskedFor() const {
  return Control::getLastActiveDevice() != E_Device::KeyboardMouse || isMouseMoving();
}

bool UIHoverTextController::isMouseMoving() const {
  return engine::services().input.mousePosition() != _mouse;
}

// Whoever asks for the next caption may do so before the last one lets go.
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
  constexpr float moreOnTheRight = 20;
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
