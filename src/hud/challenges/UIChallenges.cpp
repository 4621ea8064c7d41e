#include "hud/challenges/UIChallenges.h"

#include "app/events/E_GameEvent.h"
#include "run/challenges/ChallengeInstance.h"
#include "run/challenges/ChallengeMan.h"

namespace N_game {
namespace {

const engine::Registered<UIChallenges> registered{"UIChallenges"};

constexpr float secondsPerLetter = 0.05f;

}  // namespace

void UIChallenges::describe(engine::Describe<UIChallenges>& type) {
  type.base<engine::Component>()
      .required("elements", &UIChallenges::_elements)
      .required("wall", &UIChallenges::_wall)
      .field("outcomeTime", &UIChallenges::_outcomeTime)
      .field("initialDelay", &UIChallenges::_initialDelay)
      .method("awardXp", &UIChallenges::awardXp)
      .method("startChallengeRecognition", &UIChallenges::startChallengeRecognition)
      .check<&UIChallenges::check>();
}

void UIChallenges::check(const engine::Value& where) const {
  if (_elements.size() < ChallengeMan::maxChallengeCount)
    where.fail("there can be three challenges");
}

void UIChallenges::onEnabled() {
  using Self = UIChallenges;
  _events.join<&Self::onChallengeTracked>(E_GameEvent::EGE_ChallengeTracked, this);
  _events.join<&Self::onChallengesDeserialized>(E_GameEvent::EGE_ChallengesDeserialized, this);
  setChallengeText(false);
}

void UIChallenges::setChallengeText(bool newChallengeDisplaying) {
  _untilChanged = 0;
  _shown.clear();
  for (const auto& instance : ChallengeMan::singleton()->challengeInstances()) {
    if (_shown.size() == _elements.size()) break;
    UIChallengeElement& line = *_elements[_shown.size()];
    line.setLabel(instance->playerFacingText());
    line.setReadDelay(0);
    line.resetCheckedStatus();
    _shown.push_back(&instance->challenge());
  }
  if (newChallengeDisplaying && !_shown.empty()) {
    _elements[_shown.size() - 1]->setReadDelay(secondsPerLetter);
  }
}

bool UIChallenges::tryDoneReading(int index) {
  if (!hasLine(index)) return false;
  UIChallengeElement* line = _elements[index].get();
  if (!line || !line->isReading()) return true;
  line->skipReading();
  return false;
}

void UIChallenges::presentChallengeComplete(int index, bool succeeded) {
  if (!hasLine(index)) return;
  _elements[index]->check(succeeded);
  _untilChanged = _outcomeTime;
}

void UIChallenges::onFrame(float time) {
  for (std::size_t i = 0; i < _elements.size(); ++i) {
    _elements[i]->object().setActive(_wall->isRevealed() && i < _shown.size());
  }
  _untilChanged -= time;
  showCounts();
}

void UIChallenges::showCounts() {
  const ChallengeMan::Instances& instances = ChallengeMan::singleton()->challengeInstances();
  const bool areSame = std::equal(
      _shown.begin(), _shown.end(), instances.begin(), instances.end(),
      [](const Challenge* shown, const auto& one) { return shown == &one->challenge(); });
  if (!areSame) {
    if (_untilChanged <= 0) setChallengeText(false);
    return;
  }
  for (std::size_t i = 0; i < _shown.size(); ++i) {
    _elements[i]->setLabel(instances[i]->playerFacingText());
  }
}

}  // namespace N_game
