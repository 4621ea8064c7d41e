#include "hud/challenges/UIChallengeElement.h"

namespace N_game {
namespace {

const engine::Registered<UIChallengeElement> registered{"UIChallengeElement"};

constexpr float secondsOfNews = 1.4f;
constexpr float secondsOfOutcome = 2.5f;

}  // namespace

void UIChallengeElement::describe(engine::Describe<UIChallengeElement>& type) {
  type.base<engine::Component>()
      .required("animator", &UIChallengeElement::_animator)
      .required("label", &UIChallengeElement::_label)
      .required("paper", &UIChallengeElement::_paper)
      .required("sign", &UIChallengeElement::_sign);
}

void UIChallengeElement::setLabel(const std::string& label) {
  if (label == _label->text()) return;
  _label->setText(label);
  _news = secondsOfNews;
}

void UIChallengeElement::check(bool succeeded) {
  _animator->setTrigger(succeeded ? "ListItemChecked" : "ListItemFailed");
  _news = secondsOfOutcome;
}

void UIChallengeElement::resetCheckedStatus() { _animator->play("list-idle"); }

void UIChallengeElement::fold(bool isFolded) {
  if (isFolded == std::exchange(_isFolded, isFolded)) return;
  if (isFolded) _wholeSize = _paper->size();
  _paper->setSize(isFolded ? engine::Vec2(_wholeSize.y) : _wholeSize);
  _label->object().setActive(!isFolded);
  _sign->setActive(isFolded);
}

void UIChallengeElement::setReadDelay(float delay) {
  delay > 0 ? _label->startReading(delay) : _label->finishReading();
}

}  // namespace N_game
