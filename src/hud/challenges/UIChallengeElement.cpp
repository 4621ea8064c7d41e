#include "hud/challenges/UIChallengeElement.h"

#include "app/Settings.h"
#include "app/texts/Language.h"

namespace N_game {
namespace {

const engine::Registered<UIChallengeElement> registered{"UIChallengeElement"};

constexpr float secondsOfNews = 1.4f;
constexpr float secondsOfOutcome = 2.5f;

// All but the first tag, which may name a colour. Tags that close one don't mind capitals.
std::string inCapitals(std::string label) {
  const std::size_t tag = std::min(label.find('<'), label.size());
  const std::size_t tagEnd = std::min(label.find('>', tag), label.size());
  for (std::size_t i = 0; i < label.size(); ++i) {
    const bool isInTag = i >= tag && i < tagEnd;
    if (!isInTag && label[i] >= 'a' && label[i] <= 'z') label[i] += 'A' - 'a';
  }
  return label;
}

}  // namespace

void UIChallengeElement::describe(engine::Describe<UIChallengeElement>& type) {
  type.base<engine::Component>()
      .required("animator", &UIChallengeElement::_animator)
      .required("label", &UIChallengeElement::_label)
      .required("paper", &UIChallengeElement::_paper)
      .required("sign", &UIChallengeElement::_sign);
}

void UIChallengeElement::setLabel(const std::string& label) {
  const bool hasCapitals = Language::IsEnglish(Settings::singleton()->currentLanguage());
  std::string text = hasCapitals ? inCapitals(label) : label;
  if (text == _label->text()) return;
  _label->setText(std::move(text));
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
  if (delay > 0) return _label->startReading(delay);
  _label->finishReading();
}

}  // namespace N_game
