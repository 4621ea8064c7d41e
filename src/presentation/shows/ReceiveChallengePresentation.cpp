#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/ui/Widget.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "hud/challenges/UIChallenges.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeEvents.h"
#include "run/challenges/ChallengeMan.h"

namespace N_game {
namespace {

constexpr float secondsUntilHidden = 1.2f;    // after a tick or a cross
constexpr float secondsUntilNextItem = 1.0f;  // after the last one was accepted

// Brings the list of challenges forward: to read a new one, to look at them during a pause, and to
// tell how they have ended. Then the hero is given what belongs to it, one trinket at a time, and
// at last the experience.
class ReceiveChallengePresentation final : public engine::Component {
 public:
  static void describe(engine::Describe<ReceiveChallengePresentation>& type) {
    using Self = ReceiveChallengePresentation;
    type.base<engine::Component>()
        .required("questUIAnimator", &Self::_questUIAnimator)
        .required("uiChallengesScript", &Self::_uiChallengesScript)
        .required("nextButton", &Self::_nextButton)
        .method("presentNewChallenge", &Self::presentNewChallenge)
        .method("confirmPressed", &Self::confirmPressed)
        .method("completeChallengePresentationStart", &Self::completeChallengePresentationStart);
  }

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  void enterBanners();
  void exitPresentation();

  void presentNewChallenge() {}  // for clips to call: the banner shows it already
  void onReceiveChallengeRequested(const ReceiveChallengeRequestedData& request);
  void confirmPressed();

  void onChallengeCompleted(const ChallengeCompletedData& end);
  void onChallengeCompleteRequested();
  void completeChallengePresentationStart();
  void completeChallengePresentationTryGrantItem();
  const ItemDefinition* presentNextEnd();
  void onChallengeCompleteItemAccepted();
  void completeChallengePresentationEnd();
  void multiCompleteHide();
  void multiCompleteReenter();
  void onDEBUGChallengeExitRequested();

  void onChallengeViewRequested();
  void onPauseMenuOpened();
  void onPauseMenuClosed();
  void onMapMenuCloseRequested();
  void onNonQuestInvokingMenuOpened();
  void onNonQuestInvokingMenuClosed();
  void leaveForMenu();

  // Authored
  engine::Ref<engine::Animator> _questUIAnimator;
  engine::Ref<UIChallenges> _uiChallengesScript;
  engine::Ref<engine::SceneObject> _nextButton;

  // Running
  std::vector<const Challenge*> _challenges;  // received since the banner was last away
  std::vector<ChallengeCompletedData> _challengeCompleteDatas;  // until they are paid
  int _challengeCompleteTrinketsToAccept = 0;
  bool _completingMode = false;
  bool _paused = false;  // only to be looked at
  bool _alreadyOpen = false;
  int _lastChallengeCompleteIndex = -1;
  std::optional<float> _untilHidden;  // seconds
  std::optional<float> _untilNextItem;
  Subscriptions _events;
};
const engine::Registered<ReceiveChallengePresentation> registered{"ReceiveChallengePresentation"};

void ReceiveChallengePresentation::onEnabled() {
  using Self = ReceiveChallengePresentation;
  using Game = E_GameEvent;
  using UI = E_UIEvent;
  _events.join<&Self::onReceiveChallengeRequested>(Game::EGE_ReceiveChallengeRequested, this);
  _events.join<&Self::onChallengeCompleted>(Game::EGE_ChallengeCompleted, this);
  _events.join<&Self::onChallengeViewRequested>(Game::EGE_ChallengeViewRequested, this);
  _events.join<&Self::onMapMenuCloseRequested>(Game::EGE_MapMenuCloseRequested, this);
  _events.join<&Self::onChallengeCompleteItemAccepted>(Game::EGE_TrinketItemAccepted, this);
  _events.join<&Self::onDEBUGChallengeExitRequested>(Game::EGE_DEBUG_ChallengeExitRequested, this);
  _events.join<&Self::onChallengeCompleteRequested>(UI::ChallengeCompletePresentationRequested,
                                                    this);
  _events.join<&Self::onPauseMenuOpened>(UI::PauseMenuOpened, this);
  _events.join<&Self::onPauseMenuClosed>(UI::PauseMenuClosed, this);
  for (const UI opened :
       {UI::SettingsMenuOpen, UI::EquipmentMenuOpened, UI::ModifierMenuOpenRequested}) {
    _events.join<&Self::onNonQuestInvokingMenuOpened>(opened, this);
  }
  for (const UI closed :
       {UI::SettingsMenuClosed, UI::EquipmentMenuClosed, UI::ModifierMenuClosed}) {
    _events.join<&Self::onNonQuestInvokingMenuClosed>(closed, this);
  }
}

void ReceiveChallengePresentation::onFrame(float time) {
  const auto isOver = [time](std::optional<float>& until) {
    if (!until || (*until -= time) > 0) return false;
    until.reset();
    return true;
  };
  if (isOver(_untilHidden)) multiCompleteHide();
  if (isOver(_untilNextItem)) completeChallengePresentationTryGrantItem();
}

// --- In and out

void ReceiveChallengePresentation::enterBanners() {
  if (std::exchange(_alreadyOpen, true)) return;
  _lastChallengeCompleteIndex = -1;
  _questUIAnimator->setTrigger("QuestBannerEnter");
  const auto count = ChallengeMan::singleton()->challengeInstances().size();
  _questUIAnimator->setNumber("QuestCount", static_cast<float>(count));
  _questUIAnimator->setTrigger("QuestEnter");
  _questUIAnimator->resetTrigger("QuestExit");
}

void ReceiveChallengePresentation::exitPresentation() {
  if (!std::exchange(_alreadyOpen, false)) return;
  _questUIAnimator->resetTrigger("QuestBannerEnter");
  _questUIAnimator->resetTrigger("QuestEnter");
  _questUIAnimator->setTrigger("QuestExit");
  _questUIAnimator->setBool("IsNew", false);
  _challenges.clear();
  _lastChallengeCompleteIndex = -1;
  _nextButton->setActive(false);
  _paused = false;
  _untilHidden.reset();
}

// --- A new one

void ReceiveChallengePresentation::onReceiveChallengeRequested(
    const ReceiveChallengeRequestedData& request) {
  _challenges.push_back(request.challenge);
  ChallengeMan::singleton()->trackChallenge(_challenges.front());
  _questUIAnimator->setBool("IsNew", true);
  enterBanners();
  _completingMode = false;
  _nextButton->setActive(true);
  if (auto* button = _nextButton->get<engine::Widget>())
    button->setSelected(!Control::isPointing());
}

void ReceiveChallengePresentation::confirmPressed() {
  if (!_alreadyOpen || _completingMode || _paused) return;
  const auto count = ChallengeMan::singleton()->challengeInstances().size();
  if (!_uiChallengesScript->tryDoneReading(static_cast<int>(count) - 1)) return;
  exitPresentation();
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChallengeReceived);
}

// --- Ended challenges. They stay on the list until they are paid, whatever menu comes between

void ReceiveChallengePresentation::onChallengeCompleted(const ChallengeCompletedData& end) {
  _challengeCompleteDatas.push_back(end);
  if (!_completingMode) _uiChallengesScript->setChallengeText(false);
  _nextButton->setActive(false);
}

void ReceiveChallengePresentation::onChallengeCompleteRequested() {
  _completingMode = true;
  if (_alreadyOpen) return completeChallengePresentationStart();
  enterBanners();
}

void ReceiveChallengePresentation::completeChallengePresentationStart() {
  if (_completingMode && _lastChallengeCompleteIndex == -1) {
    completeChallengePresentationTryGrantItem();
  }
}

void ReceiveChallengePresentation::completeChallengePresentationTryGrantItem() {
  while (_lastChallengeCompleteIndex + 1 < static_cast<int>(_challengeCompleteDatas.size())) {
    const ItemDefinition* reward = presentNextEnd();
    if (!reward) continue;
    if (reward->type == ItemDefinition::E_Type::Trinket) ++_challengeCompleteTrinketsToAccept;
    const auto item = std::make_shared<ItemInstance>(reward, ItemInstance::BonusProperties{}, 0);
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_LootRecieved,
        LootRecievedData{.item = item, .source = E_LootReceivedSources::ChallengeReward});
    if (_challengeCompleteTrinketsToAccept > 0) break;
  }
  if (_challengeCompleteTrinketsToAccept == 0) completeChallengePresentationEnd();
}

const ItemDefinition* ReceiveChallengePresentation::presentNextEnd() {
  const ChallengeCompletedData end = _challengeCompleteDatas[++_lastChallengeCompleteIndex];
  const Challenge& challenge = *end.challenge;
  _untilHidden = secondsUntilHidden;
  _uiChallengesScript->presentChallengeComplete(
      ChallengeMan::singleton()->getIndexOfChallenge(&challenge), end.succeeded);
  if (end.succeeded && challenge.itemToRemoveOnSuccess()) {
    ObjectMan::getHeroState()->removeTrinket(challenge.itemToRemoveOnSuccess());
  }
  return challenge.itemFor(end.succeeded);
}

void ReceiveChallengePresentation::onChallengeCompleteItemAccepted() {
  if (!_completingMode || _challengeCompleteTrinketsToAccept == 0) return;
  --_challengeCompleteTrinketsToAccept;
  const int last = static_cast<int>(_challengeCompleteDatas.size()) - 1;
  if (_lastChallengeCompleteIndex >= 0 && _lastChallengeCompleteIndex < last) {
    multiCompleteReenter();
  }
  _untilNextItem = secondsUntilNextItem;
}

void ReceiveChallengePresentation::completeChallengePresentationEnd() {
  for (const ChallengeCompletedData& end : std::exchange(_challengeCompleteDatas, {})) {
    if (end.succeeded) {
      ObjectMan::getHeroState()->modifyXp(end.challenge->xpReward(), E_Source::ES_ChallengeComplete,
                                          -1);
    }
    ChallengeMan::singleton()->markChallengeReadyForCleanup(end.challenge);
  }
  exitPresentation();
  _completingMode = false;
}

void ReceiveChallengePresentation::multiCompleteHide() {
  _questUIAnimator->resetTrigger("QuestEnter");
  _questUIAnimator->setTrigger("QuestExit");
}

void ReceiveChallengePresentation::multiCompleteReenter() {
  _untilHidden.reset();
  _questUIAnimator->resetTrigger("QuestExit");
  _questUIAnimator->setTrigger("QuestBannerEnter");
  _questUIAnimator->setTrigger("QuestEnter");
}

void ReceiveChallengePresentation::onDEBUGChallengeExitRequested() {
  exitPresentation();
  _challengeCompleteDatas.clear();
  _challengeCompleteTrinketsToAccept = 0;
  _untilNextItem.reset();
  _completingMode = false;
}

// --- The list during a pause. Menus don't close it while it tells how challenges have ended

void ReceiveChallengePresentation::onChallengeViewRequested() {
  if (_alreadyOpen) return;
  enterBanners();
  _uiChallengesScript->setChallengeText(false);
  _paused = true;
  _nextButton->setActive(false);
}

void ReceiveChallengePresentation::leaveForMenu() {
  if (!_completingMode) exitPresentation();
}

void ReceiveChallengePresentation::onPauseMenuOpened() {
  if (!_completingMode) onChallengeViewRequested();
}

void ReceiveChallengePresentation::onPauseMenuClosed() { leaveForMenu(); }

void ReceiveChallengePresentation::onMapMenuCloseRequested() {
  if (!OpenMenus::isAny(Menu::Pause)) leaveForMenu();
}

void ReceiveChallengePresentation::onNonQuestInvokingMenuOpened() { leaveForMenu(); }

void ReceiveChallengePresentation::onNonQuestInvokingMenuClosed() {
  if (OpenMenus::isAny(Menu::Pause) && !_completingMode) onChallengeViewRequested();
}

}  // namespace
}  // namespace N_game
