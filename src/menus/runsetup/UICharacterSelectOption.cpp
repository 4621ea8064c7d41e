#include "menus/runsetup/UICharacterSelectOption.h"

#include "presentation/sound/PlaySoundPoolHelper.h"

namespace N_game {
namespace {

const engine::Registered<UICharacterSelectOption> registered{"UICharacterSelectOption"};

}  // namespace

void UICharacterSelectOption::describe(engine::Describe<UICharacterSelectOption>& type) {
  using Self = UICharacterSelectOption;
  type.base<engine::Component>()
      .field("heroModel", &Self::_heroModel)
      .required("animator", &Self::_animator)
      .field("soundHelper", &Self::_soundHelper)
      .field("activationDuration", &Self::_activationDuration)
      .field("isSelectable", &Self::_isSelectable);
}

void UICharacterSelectOption::onEnabled() {
  if (_heroModel) _heroModel->playIdle();
}

void UICharacterSelectOption::highlight(bool isHighlighted) {
  if (!isHighlighted && !_isHighlighted) return;
  _isHighlighted = isHighlighted;
  _animator->play(isHighlighted ? "UI-char-select-hero-enter" : "UI-char-select-hero-exit");
  if (isHighlighted) setVolume(1);
}

void UICharacterSelectOption::activate() {
  _isActive = true;
  _activationTime = _activationDuration;
  if (_heroModel) _heroModel->playVictory();
}

void UICharacterSelectOption::onFrame(float time) {
  if (!_isActive) return;
  _activationTime -= time;
  if (_activationTime < 0) activationAnimationComplete();
}

void UICharacterSelectOption::activationAnimationComplete() {
  _isActive = false;
  _animator->play("UI-char-select-hero-exit");
  setVolume(0);
}

void UICharacterSelectOption::setVolume(float volume) const {
  if (_soundHelper) _soundHelper->SetVolume(volume);
}

}  // namespace N_game
