#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "run/profile/E_Relic.h"

namespace engine {
class Animator;
class TextRenderer;
}  // namespace engine

namespace N_game {

struct DialogEntryEventData;

// Under a cloth until the host says the word: the relic that a won run has earned, or the pieces of
// the weekly puzzle.
class UIRelicRevealController final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRelicRevealController>&);

  void setRelicImage(E_Relic relic);  // INVALID: nothing lies there
  void setPuzzleRewardImage(int rewardAmount, bool isVictory);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void check(const engine::Value& where) const;
  void onDialogEntryEvent(const DialogEntryEventData& event);

  // Authored
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::TextRenderer> _relicImage;
  engine::Ref<engine::SceneObject> _relicHolderFeet;
  // A lost week: nothing new, one piece. A won one: two, three, nothing new.
  std::vector<engine::Ref<engine::SceneObject>> _puzzleRewardImages;

  // Running
  bool isRelicPresentation = false;
  Subscriptions _events;
};

}  // namespace N_game
