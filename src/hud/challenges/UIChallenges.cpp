#include "hud/challenges/UIChallenges.h"

#include "app/events/E_GameEvent.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/objects/Template.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/items/ItemDefinition.h"
#include "hud/frame/CardText.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeInstance.h"
#include "run/challenges/ChallengeMan.h"

namespace N_game {
namespace {

std::string rewardOf(const Challenge& challenge) {
  if (const ItemDefinition* item = challenge.itemRewardOnSuccess()) return item->playerFacingName();
  if (challenge.xpReward() > 0) {
    return "+" + std::to_string(challenge.xpReward()) + " " +
           DKStringTable::getEntry(E_StringTable::Scene, "s_gameui_xpsuffix");
  }
  const BuffDefinition* buff = challenge.buffToApplyOnSuccess();
  if (buff && buff->durationVisualEffect) {
    return amountOfBuff(buff->durationVisualEffect->name(), challenge.buffStacksOnSuccess());
  }
  return "";
}

std::string textOf(const ChallengeInstance& instance) {
  const std::string reward = rewardOf(instance.challenge());
  if (reward.empty()) return instance.playerFacingText();
  const std::string prize = DKStringTable::getEntry(E_StringTable::Scene, "s_challenge_prize");
  return instance.playerFacingText() + "\n<c=lamp>" + StringProcessor::fill(prize, reward) + "</c>";
}

const engine::Registered<UIChallenges> registered{"UIChallenges"};

constexpr float secondsPerLetter = 0.05f;

}  // namespace

void UIChallenges::describe(engine::Describe<UIChallenges>& type) {
  type.base<engine::Component>()
      .required("elements", &UIChallenges::_elements)
      .required("wall", &UIChallenges::_wall)
      .field("outcomeTime", &UIChallenges::_outcomeTime)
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
    line.setLabel(textOf(*instance));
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
    _elements[i]->setLabel(textOf(*instances[i]));
  }
}

}  // namespace N_game
