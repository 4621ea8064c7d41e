#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "engine/animation/Animator.h"
#include "menus/runtypes/UIPuzzleDisplay.h"
#include "menus/runtypes/UIRunTypeMenuTopScoreUnlockHelper.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

// How far the player has come: what has joined the play, relics, encores and the best run.
class UIRunTypeMenuNormalDetailsPanel final : public engine::Component {
 public:
  using Self = UIRunTypeMenuNormalDetailsPanel;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("scarabSticker", &Self::_scarabSticker)
        .required("unstablePotionSticker", &Self::_unstablePotionSticker)
        .required("chaosRoomSticker", &Self::_chaosRoomSticker)
        .field("unlockedRelicsSticker", &Self::_unlockedRelicsSticker)
        .field("masteredRelicsSticker", &Self::_masteredRelicsSticker)
        .field("encoreSticker", &Self::_encoreSticker)
        .required("puzzleDisplay", &Self::_puzzleDisplay)
        .required("textUnlockedRelics", &Self::_textUnlockedRelics)
        .required("textMasteredRelics", &Self::_textMasteredRelics)
        .required("textEncoreRanksComplete", &Self::_textEncoreRanksComplete)
        .required("scoreUnlockHelper", &Self::_scoreUnlockHelper)
        .field("leaderboardButtons", &Self::_leaderboardButtons)
        .field("startButtons", &Self::_startButtons);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::onUnlockPromptClosed>(E_UIEvent::UnlockPromptClosed, this);
    initializeDetails();
  }
  void onDisabled() override { _events.leave(); }

 private:
  using Sticker = engine::Ref<engine::Animator>;
  using Text = engine::Ref<engine::TextRenderer>;

  void initializeDetails() {
    const Profile& profile = *Profile::singleton();
    _puzzleDisplay->closePuzzleBanner();
    showIfMet(_scarabSticker, profile.hasUnlockedScarab());
    showIfMet(_unstablePotionSticker, profile.hasUnlockedRandomPotions());
    showIfMet(_chaosRoomSticker, profile.hasUnlockedChaosRooms());
    initializeEncoreInfo();
    initializeRelicCountStrings();
    _scoreUnlockHelper->initializeScoreBar();
    for (const auto* buttons : {&_leaderboardButtons, &_startButtons}) {
      for (const auto& button : *buttons) button->setActive(true);
    }
  }

  // Its name would mean nothing to somebody who hasn't met it.
  static void showIfMet(const Sticker& sticker, bool isMet) {
    sticker->object().setActive(isMet);
    if (isMet) sticker->setBool("Unlocked", true);
  }

  static void showCount(const Sticker& sticker, const Text& text, bool isShown, int count,
                        int all) {
    if (isShown && sticker) sticker->setBool("Unlocked", true);
    text->setText(std::to_string(count) + "/" + std::to_string(all));
    text->object().setActive(isShown);
  }

  void initializeEncoreInfo() {
    constexpr int allRanks = 24;  // of encores, of all heroes
    const Profile& profile = *Profile::singleton();
    showCount(_encoreSticker, _textEncoreRanksComplete,
              profile.getRelicsUnlockedCountByPool(E_RelicPool::Shipping) >= 2,
              profile.getTotalEncoreRanksCompleted(), allRanks);
  }

  void initializeRelicCountStrings() {
    const Profile& profile = *Profile::singleton();
    const int all = profile.getRelicCount();
    const int mastered = profile.getRelicsMasteredCount();
    showCount(_unlockedRelicsSticker, _textUnlockedRelics, true, profile.getRelicsUnlockedCount(),
              all);
    showCount(_masteredRelicsSticker, _textMasteredRelics, mastered > 0, mastered, all);
  }

  void onUnlockPromptClosed() {
    initializeRelicCountStrings();
    initializeEncoreInfo();
  }

  // Authored
  Sticker _scarabSticker, _unstablePotionSticker, _chaosRoomSticker;
  Sticker _unlockedRelicsSticker, _masteredRelicsSticker, _encoreSticker;
  engine::Ref<UIPuzzleDisplay> _puzzleDisplay;
  Text _textUnlockedRelics, _textMasteredRelics, _textEncoreRanksComplete;
  engine::Ref<UIRunTypeMenuTopScoreUnlockHelper> _scoreUnlockHelper;
  std::vector<engine::Ref<engine::SceneObject>> _leaderboardButtons;
  std::vector<engine::Ref<engine::SceneObject>> _startButtons;

  Subscriptions _events;
};
const engine::Registered<UIRunTypeMenuNormalDetailsPanel> registered{
    "UIRunTypeMenuNormalDetailsPanel"};

}  // namespace
}  // namespace N_game
