#include "menus/runtypes/UIPuzzleDisplay.h"

#include "app/ListEx.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "heroes/items/BonusProperty.h"
#include "menus/front/UITitleStage.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {
namespace {

const engine::Registered<UIPuzzleDisplay> registered{"UIPuzzleDisplay"};

// Lets the clips of a piece tell the banner that they have ended.
class UIPuzzlePiece final : public engine::Component {
 public:
  static void describe(engine::Describe<UIPuzzlePiece>& type) {
    type.base<engine::Component>()
        .method("finishFill", &UIPuzzlePiece::finishFill)
        .method("finishUnlock", &UIPuzzlePiece::finishUnlock);
  }

 private:
  void finishFill() { display().finishPieceReveal(); }
  void finishUnlock() { display().finishUnlockPuzzlePresent(); }
  UIPuzzleDisplay& display() const { return *object().getInParents<UIPuzzleDisplay>(); }
};
const engine::Registered<UIPuzzlePiece> registered{"UIPuzzlePiece"};

bool tells(const engine::Animator& piece, const char* method) {
  return std::ranges::any_of(piece.definition()->states, [&](const engine::AnimatorState& state) {
    return state.clip && state.clip->calls("UIPuzzlePiece", method);
  });
}

bool isPromptUp() {
  return N_extensions::ListEx::Contains(Control::actionSets(), std::string("PopupMenu"));
}

}  // namespace

void PuzzleRelicImage::describe(engine::Describe<PuzzleRelicImage>& type) {
  type.required("relicType", &PuzzleRelicImage::relicType)
      .required("relicGO", &PuzzleRelicImage::relicGO);
}

void UIPuzzleDisplay::describe(engine::Describe<UIPuzzleDisplay>& type) {
  using Self = UIPuzzleDisplay;
  type.base<engine::Component>()
      .required("panelAnimator", &Self::_panelAnimator)
      .required("panel", &Self::_panel)
      .required("rewardListDef", &Self::_rewardListDef)
      .required("smallPuzzleParent", &Self::_smallPuzzleParent)
      .required("smallPuzzlePieces", &Self::_smallPuzzlePieces)
      .required("maxedOutParent", &Self::_maxedOutParent)
      .required("maxedOutPiece", &Self::_maxedOutPiece)
      .required("maxedOutImage", &Self::_maxedOutImage)
      .required("rareBPImage", &Self::_rareBPImage)
      .required("legendaryBPImage", &Self::_legendaryBPImage)
      .required("relicImages", &Self::_relicImages)
      .field("delayBeforeNextPresentAfterUnlockPromptTime",
             &Self::_delayBeforeNextPresentAfterUnlockPromptTime)
      .field("buttonsToDisableduringPresentation", &Self::_buttonsToDisableduringPresentation)
      .check<&Self::check>();
}

// The player can do nothing while new pieces and rewards are shown, so each of them has to come to
// its end.
void UIPuzzleDisplay::check(const engine::Value& where) const {
  int before = 0;
  for (const UnlockableRewardData& reward : _rewardListDef->unlockableRewards) {
    const int pieces = reward.puzzlePieceThreshold - before;
    if (pieces <= 0) where.fail("each reward needs more puzzle pieces than the one before");
    if (pieces > std::ssize(_smallPuzzlePieces))
      where.fail("a reward needs more pieces than these");
    if (reward.relicToUnlock == E_Relic::INVALID && !reward.bonusPropertyToUnlock) {
      where.fail("a reward gives nothing");
    }
    before = reward.puzzlePieceThreshold;
  }
  Pieces all = _smallPuzzlePieces;
  all.push_back(_maxedOutPiece);
  for (const auto& piece : all) {
    if (!tells(*piece, "finishFill")) where.fail("a piece needs a clip that calls finishFill");
  }
  for (const auto& piece : _smallPuzzlePieces) {
    if (!tells(*piece, "finishUnlock")) where.fail("a piece needs a clip that calls finishUnlock");
  }
}

void UIPuzzleDisplay::onCreated() {
  _panel->enterCompletedListeners().add(
      engine::Delegate<>::to<&UIPuzzleDisplay::checkForNewPoints>(this));
}

void UIPuzzleDisplay::onEnabled() {
  _events.join<&UIPuzzleDisplay::onUnlockPromptClosed>(E_UIEvent::UnlockPromptClosed, this);
}

void UIPuzzleDisplay::openPuzzleBanner() {
  _closesAfterwards = false;
  if (std::exchange(_open, true)) return;
  initializePuzzle();
  _panel->enter();
}

void UIPuzzleDisplay::closePuzzleBanner() {
  _isPresentationDue = false;
  _closesAfterwards = _open && _isPresenting;
  if (!_open || _isPresenting) return;
  _open = false;
  _panel->exit();
}

// --- The puzzle

UIPuzzleDisplay::E_PuzzleType UIPuzzleDisplay::getCurrentPuzzleType() const {
  const UnlockableRewardData reward = getCurrentUnlockData();
  if (reward.relicToUnlock != E_Relic::INVALID) return E_PuzzleType::RELIC;
  if (!reward.bonusPropertyToUnlock) return E_PuzzleType::INVALID;
  return reward.bonusPropertyToUnlock->legendary ? E_PuzzleType::BONUS_PROP_LEGENDARY
                                                 : E_PuzzleType::BONUS_PROP_RARE;
}

UnlockableRewardData UIPuzzleDisplay::getCurrentUnlockData() const {
  const int displayed = Profile::singleton()->totalPuzzlePointsDisplayed();
  const auto& rewards = _rewardListDef->unlockableRewards;
  const auto next = std::ranges::find_if(
      rewards, [&](const auto& reward) { return reward.puzzlePieceThreshold > displayed; });
  return next == rewards.end() ? UnlockableRewardData{} : *next;
}

void UIPuzzleDisplay::initializePuzzle() {
  _currentType = getCurrentPuzzleType();
  _currentUnlockData = getCurrentUnlockData();
  const bool isMaxedOut = _currentType == E_PuzzleType::INVALID;
  _rareBPImage->setActive(_currentType == E_PuzzleType::BONUS_PROP_RARE);
  _legendaryBPImage->setActive(_currentType == E_PuzzleType::BONUS_PROP_LEGENDARY);
  for (const PuzzleRelicImage& image : _relicImages) {
    image.relicGO->setActive(_currentType == E_PuzzleType::RELIC &&
                             image.relicType == _currentUnlockData.relicToUnlock);
  }
  _maxedOutImage->setActive(isMaxedOut);
  _smallPuzzleParent->setActive(!isMaxedOut);
  _maxedOutParent->setActive(isMaxedOut);
  if (isMaxedOut) {
    for (const char* flag : {"Filled", "PresentFill", "AllDone"}) {
      _maxedOutPiece->setBool(flag, false);
    }
  } else {
    setStartingPuzzlePiecesActive(_smallPuzzlePieces);
  }
  _presentationState = E_PresentationState::Waiting;
}

void UIPuzzleDisplay::setStartingPuzzlePiecesActive(const Pieces& pieces) const {
  const int remaining =
      _currentUnlockData.puzzlePieceThreshold - Profile::singleton()->totalPuzzlePointsDisplayed();
  for (int i = 0; i < std::ssize(pieces); ++i) {
    pieces[i]->setBool("Filled", i >= remaining);
    pieces[i]->setBool("PresentFill", false);
    pieces[i]->setBool("AllDone", false);
  }
}

// --- New points

void UIPuzzleDisplay::checkForNewPoints() {
  if (UITitleStage::singleton()->isLeaving()) return;  // a run begins; they keep until next time
  _isPresentationDue = isPromptUp();
  if (_isPresentationDue || _isPresenting) return;
  const Profile& profile = *Profile::singleton();
  _pointsWaitingToBeDisplayed = profile.totalPuzzlePoints() - profile.totalPuzzlePointsDisplayed();
  if (_pointsWaitingToBeDisplayed <= 0) return;
  _isPresenting = true;
  presentNext();
  Control::pushActionSet("NoInput");
  setButtonsEnabled(false);
  _panelAnimator->play("profile-banner-puzzle-reveal");
}

void UIPuzzleDisplay::presentNext() {
  _presentationState = _currentType == E_PuzzleType::INVALID ? E_PresentationState::CappedPresent
                                                             : E_PresentationState::PieceReveal;
}

void UIPuzzleDisplay::onFrame(float time) {
  switch (std::exchange(_presentationState, E_PresentationState::Waiting)) {
    case E_PresentationState::CappedPresent:
      _maxedOutPiece->setBool("PresentFill", true);
      break;
    case E_PresentationState::UnlockPresent:
      grantReward();
      presentUnlock(_smallPuzzlePieces);
      break;
    case E_PresentationState::PieceReveal:
      revealNextPiece();
      break;
    case E_PresentationState::Waiting:
      break;
  }
  if (isPromptUp()) return;
  if (_isPresentationDue) checkForNewPoints();
  if (_delayBeforeNextPresentAfterPromptTimer <= 0) return;
  _delayBeforeNextPresentAfterPromptTimer -= time;
  if (_delayBeforeNextPresentAfterPromptTimer > 0) return;
  presentNext();
  _panelAnimator->play("profile-banner-puzzle-reveal-another", 0);
}

void UIPuzzleDisplay::revealNextPiece() {
  const int index = _currentUnlockData.puzzlePieceThreshold -
                    Profile::singleton()->totalPuzzlePointsDisplayed() - 1;
  if (index < 0 || index >= std::ssize(_smallPuzzlePieces)) return;
  _smallPuzzlePieces[index]->setBool("PresentFill", true);
}

void UIPuzzleDisplay::grantReward() const {
  Profile& profile = *Profile::singleton();
  if (_currentUnlockData.relicToUnlock != E_Relic::INVALID) {
    profile.unlockRelic(_currentUnlockData.relicToUnlock);
  } else if (_currentUnlockData.bonusPropertyToUnlock) {
    profile.unlockBonusProperty(_currentUnlockData.bonusPropertyToUnlock->name());
  }
}

void UIPuzzleDisplay::presentUnlock(const Pieces& pieces) const {
  for (const auto& piece : pieces) piece->setBool("AllDone", true);
}

void UIPuzzleDisplay::finishPieceReveal() {
  if (!_isPresenting) return;
  Profile& profile = *Profile::singleton();
  if (_currentType == E_PuzzleType::INVALID) {
    profile.addToDisplayedPuzzlePoints(std::exchange(_pointsWaitingToBeDisplayed, 0));
    return releaseControl();
  }
  profile.addToDisplayedPuzzlePoints(1);
  --_pointsWaitingToBeDisplayed;
  if (profile.totalPuzzlePointsDisplayed() == _currentUnlockData.puzzlePieceThreshold) {
    _presentationState = E_PresentationState::UnlockPresent;
  } else if (_pointsWaitingToBeDisplayed <= 0) {
    return releaseControl();
  } else {
    _presentationState = E_PresentationState::PieceReveal;
  }
  _panelAnimator->play("profile-banner-puzzle-reveal-another", 0);
}

// Each piece tells of its end; the first one counts.
void UIPuzzleDisplay::finishUnlockPuzzlePresent() {
  if (!_isPresenting || std::exchange(_waitingForUnlockPrompt, true)) return;
  UnlockPromptRequestedData request;
  if (_currentUnlockData.relicToUnlock != E_Relic::INVALID) {
    request.relicDefinition = GameParams::getRelicDefinition(_currentUnlockData.relicToUnlock);
  } else {
    request.bonusPropertyDefinition = _currentUnlockData.bonusPropertyToUnlock;
  }
  UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptRequested, request);
  GameAchievements::onPuzzleCompleted();
}

void UIPuzzleDisplay::onUnlockPromptClosed() {
  if (!std::exchange(_waitingForUnlockPrompt, false)) return;
  initializePuzzle();
  if (_pointsWaitingToBeDisplayed <= 0) return releaseControl();
  _delayBeforeNextPresentAfterPromptTimer = _delayBeforeNextPresentAfterUnlockPromptTime;
}

void UIPuzzleDisplay::releaseControl() {
  _isPresenting = false;
  setButtonsEnabled(true);
  _panelAnimator->play("profile-banner-puzzle-reveal-complete", 0);
  DuskbannerStorage::saveProfile();
  Control::removeActionSet("NoInput");
  if (_closesAfterwards) closePuzzleBanner();
}

void UIPuzzleDisplay::setButtonsEnabled(bool areEnabled) const {
  for (const auto& button : _buttonsToDisableduringPresentation) button->setEnabled(areEnabled);
}

}  // namespace N_game
