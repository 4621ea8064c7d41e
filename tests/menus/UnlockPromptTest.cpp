#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "engine/text/TextRenderer.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "play/Player.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RelicDefinition.h"

using namespace N_game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Somebody on the title who hears of what they have unlocked.
class UnlockPrompt : public testing::Test, public engine::Living {
 protected:
  UnlockPrompt() {
    EXPECT_TRUE(player.reaches<StateTitle>());
    player.bed->frames(240);
    events.join<&UnlockPrompt::onOpened>(E_UIEvent::UnlockPromptOpened, this);
    events.join<&UnlockPrompt::onClosed>(E_UIEvent::UnlockPromptClosed, this);
  }
  void onOpened() { ++opened; }
  void onClosed(int queued) { closed.push_back(queued); }

  static void ask(const UnlockPromptRequestedData& request) {
    UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptRequested, request);
  }
  static void tell(const std::string& event) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogEntryEvent, DialogEntryEventData{event});
  }
  void confirm() {
    player.bed->frames(60);
    player.tap(engine::Key::Enter);
  }
  std::string shown(const char* name = "Text") const {
    for (auto* bill : player.bed->engine->findAll<engine::TextRenderer>()) {
      if (bill->object().name() == name && bill->object().parent()->name() == "Bill") {
        return bill->text();
      }
    }
    return "";
  }
  static bool isOpen() { return Control::actionSets().back() == "PopupMenu"; }
  static Profile& profile() { return *Profile::singleton(); }

  Player player;
  int opened = 0;
  std::vector<int> closed;
  Subscriptions events;
};

TEST_F(UnlockPrompt, SaysWhatIsNewAndRemembersModes) {
  ask({.modesUnlocked_Daily = true, .modesUnlocked_Encore = true});
  EXPECT_THAT(shown(), HasSubstr("Encore"));
  EXPECT_TRUE(profile().playerRecord().displayed.encoreModeUnlock);
  EXPECT_FALSE(profile().playerRecord().displayed.dailyModeUnlock);
  EXPECT_EQ(shown("Score"), "");

  const RelicDefinition* relic = GameParams::getRelicDefinition(E_Relic::Update1_02);
  ask({.relicDefinition = relic, .scoreToDisplay = 250000});
  EXPECT_THAT(shown(), HasSubstr(relic->iconString + " " + relic->playerFacingName()));
  EXPECT_THAT(shown(), HasSubstr(relic->playerFacingDescription()));
  EXPECT_THAT(shown("Score"), HasSubstr("250,000"));

  const BonusProperty* extra = GameParams::definition().bonusProperties.front();
  ask({.bonusPropertyDefinition = extra});
  EXPECT_THAT(shown(), HasSubstr(extra->getDescription(0, {})));
}

// A skipped dialog tells all at once.
TEST_F(UnlockPrompt, PresentsTheNewsOfADialogOneAfterTheOther) {
  tell("GiftGiverTrinketsUnlocked2");
  tell("GiftGiverFinalQuestComplete");
  tell("RunReviewRelicReveal");
  EXPECT_THAT(shown(), HasSubstr("Old Hanky"));
  EXPECT_TRUE(profile().giftGiverWOWTrinketsUnlocked()[1]);
  confirm();
  player.bed->frames(60);
  EXPECT_THAT(closed, ElementsAre(1));
  EXPECT_TRUE(profile().giftGiverEliteUnlocked());
  EXPECT_TRUE(isOpen());
  confirm();
  player.bed->frames(60);
  EXPECT_THAT(closed, ElementsAre(1, 0));
  EXPECT_FALSE(isOpen());
}

// The text is written anew in the next player's language.
TEST_F(UnlockPrompt, GivesAGiftToOnePlayer) {
  tell("GiftGiverTrinketsUnlocked1");
  EXPECT_TRUE(profile().giftGiverWOWTrinketsUnlocked()[0]);
  Profile::resetSingleton();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_StringTablesLoaded);
  EXPECT_FALSE(profile().giftGiverWOWTrinketsUnlocked()[0]);
}

// Whoever counts open menus would wait for ever.
TEST_F(UnlockPrompt, OpensAsOftenAsItCloses) {
  ask({.modesUnlocked_Daily = true});
  tell("ScarabUnlockedPromptTime");  // takes its place
  EXPECT_EQ(opened, 1);
  confirm();
  ask({.modesUnlocked_Weekly = true});  // while it leaves
  EXPECT_EQ(opened, 2);
  player.bed->frames(90);
  EXPECT_THAT(closed, ElementsAre(0));
  EXPECT_TRUE(isOpen());
  EXPECT_THAT(shown(), HasSubstr("weekly"));
  confirm();
  player.bed->frames(60);
  EXPECT_THAT(closed, ElementsAre(0, 0));
  EXPECT_FALSE(isOpen());
}

}  // namespace
