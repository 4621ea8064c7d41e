#include "hud/cards/UIEnemyPanelCountColorHelper.h"

namespace N_game {
namespace {

const engine::Registered<UIEnemyPanelCountColorHelper> registered{"UIEnemyPanelCountColorHelper"};

engine::Color blend(const engine::Color& from, const engine::Color& to, float part) {
  return {glm::mix(from.r, to.r, part), glm::mix(from.g, to.g, part), glm::mix(from.b, to.b, part),
          glm::mix(from.a, to.a, part)};
}

}  // namespace

void UIEnemyPanelCountColorHelper::describe(engine::Describe<UIEnemyPanelCountColorHelper>& type) {
  using Self = UIEnemyPanelCountColorHelper;
  type.base<engine::Component>()
      .required("textMesh", &Self::_textMesh)
      .required("fullDeathColor", &Self::_fullDeathColor)
      .field("timeAtFullDeathColor", &Self::_timeAtFullDeathColor)
      .required("baseColor", &Self::_baseColor)
      .field("timeReturningToBaseColor", &Self::_timeReturningToBaseColor);
}

void UIEnemyPanelCountColorHelper::triggerDeathPresentation() {
  _fullDeathTimer = 0;
  _textMesh->setColor(_fullDeathColor);
}

void UIEnemyPanelCountColorHelper::triggerLastDeath() {
  _fullDeathTimer = _timeAtFullDeathColor;
  _returnToBaseTimer = _timeReturningToBaseColor;
  _textMesh->setColor(_fullDeathColor);
}

void UIEnemyPanelCountColorHelper::onFrame(float time) {
  if (_fullDeathTimer < _timeAtFullDeathColor) {
    _fullDeathTimer += time;
    if (_fullDeathTimer >= _timeAtFullDeathColor) _returnToBaseTimer = 0;
  }
  if (_returnToBaseTimer < _timeReturningToBaseColor) {
    _returnToBaseTimer += time;
    const float part = std::min(_returnToBaseTimer / _timeReturningToBaseColor, 1.0f);
    _textMesh->setColor(blend(_fullDeathColor, _baseColor, part));
  }
}

}  // namespace N_game
