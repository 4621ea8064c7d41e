#include "menus/runtypes/UIRunTypeMenuTopScoreUnlockHelper.h"

#include "app/events/UIEventDispatcher.h"
#include "app/texts/StringProcessor.h"
#include "menus/front/UITitleStage.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/UnlockableRewardListDefinition.h"
#include "save/DuskbannerStorage.h"
#include "save/Meta.h"

namespace N_game {
namespace {

const engine::Registered<UIRunTypeMenuTopScoreUnlockHelper> registered{
    "UIRunTypeMenuTopScoreUnlockHelper"};

void ask(const UnlockPromptRequestedData& request) {
  UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptRequested, request);
}

}  // namespace

void UIRunTypeMenuTopScoreUnlockHelper::describe(
    engine::Describe<UIRunTypeMenuTopScoreUnlockHelper>& type) {
  using Self = UIRunTypeMenuTopScoreUnlockHelper;
  type.base<engine::Component>()
      .required("valueLabel", &Self::_valueLabel)
      .required("fill", &Self::_fill)
      .required("unlocks", &Self::_unlocks)
      .required("unlockStickers", &Self::_unlockStickers)
      .required("unlockScores", &Self::_unlockScores)
      .method("checkForNextUnlock", &Self::checkForNextUnlock);
}

void UIRunTypeMenuTopScoreUnlockHelper::onEnabled() {
  using Self = UIRunTypeMenuTopScoreUnlockHelper;
  _events.join<&Self::onUnlockPromptClosed>(E_UIEvent::UnlockPromptClosed, this);
}

// --- The bar

void UIRunTypeMenuTopScoreUnlockHelper::readTopScore() {
  _currentValue =
      static_cast<float>(Meta::singleton()->getTopScore(Profile::singleton()->getProfileSlot()));
}

void UIRunTypeMenuTopScoreUnlockHelper::initializeScoreBar() {
  readTopScore();
  const auto& rewards = _unlocks->unlockableRewards;
  _maxValue = rewards.empty() ? 0 : static_cast<float>(rewards.back().scoreThreshold);
  _valueLabel->setText("<c=loot>" + StringProcessor::grouped(static_cast<int>(_currentValue)));
  updateFill();
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    const int threshold = rewards[i].scoreThreshold;
    const bool isReached = _currentValue >= static_cast<float>(threshold);
    if (i < _unlockStickers.size()) _unlockStickers[i]->setActive(isReached);
    if (i < _unlockScores.size()) {
      _unlockScores[i]->setText(isReached ? "" : StringProcessor::grouped(threshold));
    }
  }
}

void UIRunTypeMenuTopScoreUnlockHelper::updateFill() const {
  engine::Vec3 scale = _fill->scale();
  scale.x = _maxValue > 0 ? std::min(_currentValue, _maxValue) / _maxValue : 0;
  _fill->setScale(scale);
}

// --- What is new

void UIRunTypeMenuTopScoreUnlockHelper::checkForNextUnlock() {
  if (UITitleStage::singleton()->isLeaving()) return;  // a run begins; it keeps until next time
  if (!object().isActiveInScene() || askForNewMode()) return;
  readTopScore();
  Profile& profile = *Profile::singleton();
  const auto& rewards = _unlocks->unlockableRewards;
  const auto next = std::ranges::find_if(rewards, [&](const UnlockableRewardData& reward) {
    return reward.scoreThreshold > 0 && reward.relicToUnlock != E_Relic::INVALID &&
           _currentValue >= static_cast<float>(reward.scoreThreshold) &&
           profile.getRelicUnlockState(reward.relicToUnlock) == E_RelicState::Locked;
  });
  if (next == rewards.end()) return;
  profile.unlockRelic(next->relicToUnlock);
  DuskbannerStorage::saveProfile();
  ask({.relicDefinition = GameParams::getRelicDefinition(next->relicToUnlock),
       .scoreToDisplay = next->scoreThreshold});
}

bool UIRunTypeMenuTopScoreUnlockHelper::askForNewMode() const {
  const Profile& profile = *Profile::singleton();
  const DisplayedRecord& displayed = profile.playerRecord().displayed;
  if (!profile.hasCompletedFirstRunTutorial()) return false;
  if (!displayed.dailyModeUnlock) {
    ask({.modesUnlocked_Daily = true});
  } else if (profile.hasUnlockedRandomPotions() && !displayed.weeklyModeUnlock) {
    ask({.modesUnlocked_Weekly = true});
  } else if (profile.getRelicsUnlockedCountByPool(E_RelicPool::Shipping) >= 2 &&
             !displayed.encoreModeUnlock) {
    ask({.modesUnlocked_Encore = true});
  } else {
    return false;
  }
  return true;
}

}  // namespace N_game
