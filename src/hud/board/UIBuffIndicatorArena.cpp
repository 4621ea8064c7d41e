#include "hud/board/UIBuffIndicatorArena.h"

#include "hud/board/UIBuffIndicator.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<UIBuffIndicatorArena> registeredArena{"UIBuffIndicatorArena"};

constexpr float scaleOnSmallScreens = 1.6f;

bool isBig() { return ConsoleHelper::PlatformSpecificProperties.NeedsBigUI; }

}  // namespace

void UIBuffIndicatorArena::describe(engine::Describe<UIBuffIndicatorArena>& type) {
  type.base<engine::Component>()
      .field("angleOffsetDegrees", &UIBuffIndicatorArena::_angleOffsetDegrees)
      .field("angleOffsetDegreesBigUI", &UIBuffIndicatorArena::_angleOffsetDegreesBigUI);
}

void UIBuffIndicatorArena::onCreated() {
  if (object().parent()) {
    _offsetFromParent = object().worldPosition() - object().parent()->worldPosition();
  }
}

void UIBuffIndicatorArena::attachBuffIndicator(UIBuffIndicator& indicator) {
  for (const auto& other : _indicators) {
    if (other) other->hideName();  // there is room for one
  }
  const std::size_t middle = (_indicators.size() + 1) / 2;
  _indicators.insert(_indicators.begin() + static_cast<std::ptrdiff_t>(middle), &indicator);
  indicator.object().setParent(&object(), false);
  indicator.object().setPosition(engine::Vec3(0));
  indicator.object().setScale(engine::Vec3(isBig() ? scaleOnSmallScreens : 1));
  _isDirty = true;
}

void UIBuffIndicatorArena::removeBuffIndicator(const UIBuffIndicator& indicator) {
  std::erase_if(_indicators, [&](const auto& one) { return !one || one == &indicator; });
  _isDirty = true;
}

engine::Vec3 UIBuffIndicatorArena::getDesiredOffsetForIndex(int indicatorIndex) const {
  const int count = static_cast<int>(_indicators.size());
  const float place = static_cast<float>(indicatorIndex - count / 2) + (count % 2 ? 0 : 0.5f);
  const float between = isBig() ? _angleOffsetDegreesBigUI : _angleOffsetDegrees;
  const engine::Vec3 offset = engine::turned(place * between) * _offsetFromParent;
  return offset + (object().parent() ? object().parent()->worldPosition() : engine::Vec3(0));
}

void UIBuffIndicatorArena::onFrame(float time) {
  if (!_isDirty) return;
  _isDirty = false;
  for (std::size_t i = 0; i < _indicators.size(); ++i) {
    if (!_indicators[i]) continue;
    engine::SceneObject& icon = _indicators[i]->object();
    const engine::Vec3 way = getDesiredOffsetForIndex(static_cast<int>(i)) - icon.worldPosition();
    const float distance = glm::length(way);
    icon.setWorldPosition(icon.worldPosition() + way * std::min(distance * 10 * time, 1.0f));
    _isDirty |= distance > 0.1f;
  }
}

}  // namespace N_game
