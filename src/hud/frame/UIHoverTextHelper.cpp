#include "hud/frame/UIHoverTextHelper.h"

#include "app/events/UIEventDispatcher.h"
#include "app/texts/DKStringTable.h"
#include "engine/draw/Camera.h"
#include "hud/frame/HoverOnData.h"
#include "run/definitions/GameParams.h"

namespace N_game {

static const engine::Registered<UIHoverTextHelper> registered{"UIHoverTextHelper"};

void UIHoverTextHelper::describe(engine::Describe<UIHoverTextHelper>& type) {
  type.base<engine::Component>()
      .required("hoverText", &UIHoverTextHelper::_hoverText)
      .field("areaSize", &UIHoverTextHelper::_areaSize)
      .field("areaMiddle", &UIHoverTextHelper::_areaMiddle)
      .method("setHoverText", &UIHoverTextHelper::setHoverText);
}

void UIHoverTextHelper::onEnabled() {
  if (_areaSize != engine::Vec2(0)) _onBoard.push_back(this);
}

void UIHoverTextHelper::onDisabled() {
  std::erase(_onBoard, this);
  request(E_UIEvent::HoverTextOff);
}

void UIHoverTextHelper::setHoverText(bool isShown) {
  if (GameParams::disableHoverText()) return;
  request(isShown ? E_UIEvent::HoverTextOn : E_UIEvent::HoverTextOff);
}

void UIHoverTextHelper::request(E_UIEvent event) const {
  const HoverOnData caption{.text = text(), .position = engine::Vec2(object().worldPosition())};
  UIEventDispatcher::fireEvent(event, caption);
}

std::string UIHoverTextHelper::text() const { return sceneText(_hoverText); }

const UIHoverTextHelper* UIHoverTextHelper::at(const engine::Vec2& mouse) {
  const UIHoverTextHelper* smallest = nullptr;  // the cushion lies before the spikes
  for (const UIHoverTextHelper* one : _onBoard) {
    if (!one->isBelow(mouse)) continue;
    if (!smallest || one->_areaSize.x < smallest->_areaSize.x) smallest = one;
  }
  return smallest;
}

bool UIHoverTextHelper::isBelow(const engine::Vec2& mouse) const {
  const engine::Camera* camera = engine::Camera::showing(object());
  if (!camera) return false;
  const engine::Vec2 way(camera->toWorld(mouse) - object().worldPosition());
  return glm::all(glm::lessThanEqual(glm::abs(way - _areaMiddle), _areaSize / 2.0f));
}

}  // namespace N_game
