#include "presentation/scenery/UICharacterPile.h"

namespace N_game {
namespace {

const engine::Registered<UICharacterPile> registered{"UICharacterPile"};

}  // namespace

void UICharacterPile::describe(engine::Describe<UICharacterPile>& type) {
  type.base<engine::Component>()
      .required("pileRiseCurve", &UICharacterPile::_pileRiseCurve)
      .field("debugRatio", &UICharacterPile::_debugRatio)
      .method("startPileRiser", &UICharacterPile::startPileRiser)
      .method("debugRise", &UICharacterPile::debugRise);
}

void UICharacterPile::startPileRiser(float ratio) {
  _currentTime = 0;
  _targetHeight = glm::mix(MIN_PILE_HEIGHT, MAX_PILE_HEIGHT, ratio);
  _isRising = true;
}

void UICharacterPile::onFrame(float time) {
  if (!_isRising) return;
  _currentTime += time;
  engine::Vec3 place = object().worldPosition();
  place.y = glm::mix(_startHeight, _targetHeight, _pileRiseCurve.at(_currentTime));
  object().setWorldPosition(place);
  _isRising = _currentTime < _pileRiseCurve.lastTime();
}

}  // namespace N_game
