#include "app/events/UIEventDispatcher.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Widget.h"
#include "menus/saves/SaveReconciliationRequestedData.h"
#include "play/Player.h"

namespace {

using namespace N_game;

class AtTheTitle : public testing::Test {
 protected:
  AtTheTitle() {
    EXPECT_TRUE(player.wait([&] { return isChosen("Play"); }));
    Profile::singleton()->setUpdateNotesRead();
  }
  bool isChosen(const std::string& name) const {
    return player.selected() && player.selected()->object().name() == name;
  }
  bool comesUp(const std::string& name) {
    UIEventDispatcher::fireEvent(E_UIEvent::TitleScreenOpenComplete);
    player.bed->frames(90);
    return isChosen(name);
  }
  void requestChoice() {
    UIEventDispatcher::fireEvent(
        E_UIEvent::SaveReconciliationPromptRequested,
        SaveReconciliationRequestedData{"Mia <s=9>", "<c=red>Desk", "today", "Phone", "now", "7"});
  }
  bool isRead(const std::string& text) const {
    const auto all = player.bed->engine->findAll<engine::TextRenderer>();
    return std::ranges::any_of(
        all, [&](const auto* label) { return label->isRunning() && label->text() == text; });
  }
  Player player;
};

TEST_F(AtTheTitle, OneOfTwoSavesIsChosen) {
  requestChoice();
  ASSERT_TRUE(comesUp("Here"));
  EXPECT_TRUE(isRead("Mia <s=9>"));
  EXPECT_TRUE(isRead("Played on <c=red>Desk"));
  EXPECT_TRUE(isRead("<q=relic-unlocked> 7/11"));
  const auto* before = Profile::singleton();
  ASSERT_TRUE(player.choose("Here"));
  player.bed->frames(60);
  EXPECT_TRUE(isChosen("Play"));
  EXPECT_EQ(Profile::singleton(), before);

  requestChoice();
  ASSERT_TRUE(comesUp("Here"));
  ASSERT_TRUE(player.choose("Elsewhere"));
  EXPECT_TRUE(player.wait([&] { return Profile::singleton() != before; }));
  EXPECT_TRUE(player.choose("Play"));
}

TEST_F(AtTheTitle, SavesOfANewerVersionAreToldOfOnce) {
  EXPECT_FALSE(comesUp("Ok"));
  Profile::singleton()->setUnsupportedSaveVersionDetected();
  ASSERT_TRUE(comesUp("Ok"));
  ASSERT_TRUE(player.choose("Ok"));
  player.bed->frames(60);
  EXPECT_FALSE(comesUp("Ok"));
  EXPECT_TRUE(player.choose("Play"));
}

TEST_F(AtTheTitle, OnlyWhoWasFoundOfflineIsWarned) {
  EXPECT_FALSE(comesUp("Ok"));
  UIEventDispatcher::fireEvent(E_UIEvent::AppleCloudSaveRetrieveAttempted, false);
  ASSERT_TRUE(comesUp("Ok"));
  ASSERT_TRUE(player.choose("Ok"));
  player.bed->frames(60);
  EXPECT_FALSE(comesUp("Ok"));
}

}  // namespace
