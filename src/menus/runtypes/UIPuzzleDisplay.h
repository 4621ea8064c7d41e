#pragma once

#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Widget.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "run/profile/UnlockableRewardListDefinition.h"

namespace N_game {

struct PuzzleRelicImage {
  static void describe(engine::Describe<PuzzleRelicImage>&);
  E_Relic relicType = E_Relic::INVALID;
  engine::Ref<engine::SceneObject> relicGO;
};

// The banner with the puzzle whose pieces are the points of daily puzzles and weekly challenges. A
// point that the player has not seen yet falls into its place; with the last piece the reward is
// given, and the next puzzle begins. Nothing else can be done meanwhile.
class UIPuzzleDisplay final : public engine::Component {
 public:
  static void describe(engine::Describe<UIPuzzleDisplay>&);

  void openPuzzleBanner();
  void closePuzzleBanner();  // once all points are presented
  void checkForNewPoints();

  // Told by the pieces' clips at their ends.
  void finishPieceReveal();
  void finishUnlockPuzzlePresent();

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  using Pieces = std::vector<engine::Ref<engine::Animator>>;
  ENGINE_MEMBER_ENUM(E_PuzzleType, int, INVALID = -1, BONUS_PROP_RARE, BONUS_PROP_LEGENDARY, RELIC)
  ENGINE_MEMBER_ENUM(E_PresentationState, int, Waiting, PieceReveal, UnlockPresent, CappedPresent)

  void check(const engine::Value& where) const;

  void initializePuzzle();
  E_PuzzleType getCurrentPuzzleType() const;
  UnlockableRewardData getCurrentUnlockData() const;
  void setStartingPuzzlePiecesActive(const Pieces& pieces) const;

  void presentNext();
  void revealNextPiece();
  void grantReward() const;
  void presentUnlock(const Pieces& pieces) const;
  void releaseControl();
  void onUnlockPromptClosed();
  void setButtonsEnabled(bool areEnabled) const;

  // Authored
  engine::Ref<engine::Animator> _panelAnimator;
  engine::Ref<UIAnimatedPanel> _panel;
  const UnlockableRewardListDefinition* _rewardListDef = nullptr;
  engine::Ref<engine::SceneObject> _smallPuzzleParent;
  Pieces _smallPuzzlePieces;  // filled from the last one on
  engine::Ref<engine::SceneObject> _maxedOutParent;
  engine::Ref<engine::Animator> _maxedOutPiece;  // takes all points after the last reward
  engine::Ref<engine::SceneObject> _maxedOutImage;
  engine::Ref<engine::SceneObject> _rareBPImage;
  engine::Ref<engine::SceneObject> _legendaryBPImage;
  std::vector<PuzzleRelicImage> _relicImages;
  float _delayBeforeNextPresentAfterUnlockPromptTime = 0.6f;
  std::vector<engine::Ref<engine::Widget>> _buttonsToDisableduringPresentation;

  // Running
  float _delayBeforeNextPresentAfterPromptTimer = 0;
  int _pointsWaitingToBeDisplayed = 0;
  E_PuzzleType _currentType = E_PuzzleType::INVALID;
  E_PresentationState _presentationState = E_PresentationState::Waiting;
  UnlockableRewardData _currentUnlockData;
  bool _waitingForUnlockPrompt = false;
  bool _open = false;
  bool _isPresenting = false;       // and holds the player's hands
  bool _isPresentationDue = false;  // after the prompt that is up
  bool _closesAfterwards = false;
  Subscriptions _events;
};

}  // namespace N_game
