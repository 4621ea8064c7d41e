#include "hud/review/UIRelicRevealController.h"

#include "app/events/E_GameEvent.h"
#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

const engine::Registered<UIRelicRevealController> registered{"UIRelicRevealController"};

constexpr auto revealEvent = "RunReviewRelicReveal";

// -1: none
int imageOf(int rewardAmount, bool isVictory) {
  if (!isVictory) return rewardAmount == 0 ? 0 : 1;
  if (rewardAmount == 0) return 4;
  return rewardAmount == 2 || rewardAmount == 3 ? rewardAmount : -1;
}

}  // namespace

void UIRelicRevealController::describe(engine::Describe<UIRelicRevealController>& type) {
  using Self = UIRelicRevealController;
  type.base<engine::Component>()
      .required("animator", &Self::_animator)
      .required("relicImage", &Self::_relicImage)
      .required("relicHolderFeet", &Self::_relicHolderFeet)
      .required("puzzleRewardImages", &Self::_puzzleRewardImages)
      .check<&Self::check>();
}

void UIRelicRevealController::check(const engine::Value& where) const {
  if (_puzzleRewardImages.size() != 5) where.fail("there are five rewards to show");
}

void UIRelicRevealController::onEnabled() {
  _events.join<&UIRelicRevealController::onDialogEntryEvent>(E_GameEvent::EGE_DialogEntryEvent,
                                                             this);
}

void UIRelicRevealController::setRelicImage(E_Relic relic) {
  isRelicPresentation = true;
  const bool isThere = relic != E_Relic::INVALID;
  _relicHolderFeet->setActive(isThere);
  _relicImage->setText(isThere ? GameParams::getRelicDefinition(relic)->largeIconString() : "");
  if (!isThere) _animator->setTrigger("Empty");
}

void UIRelicRevealController::setPuzzleRewardImage(int rewardAmount, bool isVictory) {
  isRelicPresentation = false;
  _relicHolderFeet->setActive(false);
  _relicImage->setText("");
  const int image = imageOf(rewardAmount, isVictory);
  if (image >= 0) _puzzleRewardImages[image]->setActive(true);
}

void UIRelicRevealController::onDialogEntryEvent(const DialogEntryEventData& event) {
  if (event.eventID != revealEvent) return;
  _animator->setTrigger(isRelicPresentation ? "Reveal" : "RevealPuzzle");
}

}  // namespace N_game
