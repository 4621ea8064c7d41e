#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/start/StateLedgerIntro.h"
#include "autoplay/surveys/LayoutCheck.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "menus/saves/UISaveSlotsMenu.h"
#include "play/Player.h"
#include "run/challenges/ChallengeInstance.h"
#include "run/challenges/ChallengeMan.h"
#include "run/profile/ProfileRecords.h"
#include "save/DuskbannerStorage.h"
#include "save/Meta.h"

namespace {

using namespace N_game;
using N_application::Meta;

class SaveSlots : public testing::TestWithParam<Way> {
 protected:
  void begin(Way way) {
    player = Player::with(way);
    ASSERT_TRUE(player->wait([&] { return find("Play") != nullptr; }));
    Profile::singleton()->unlockScarab();
    DuskbannerStorage::saveGame(0);
    Meta::singleton()->updateTopScore(0, 12345);
    open(way);
  }

  void open(Way way) {
    ASSERT_TRUE(player->wait([&] {
      if (way == Way::Keys) player->tap(engine::Key::LeftControl);
      if (way == Way::Pad) player->bed->hands.tap(engine::PadButton::North);
      if (way >= Way::Mouse) player->pressOn("Cloth");
      player->bed->frames(60);
      return menu().isOpen();
    }));
  }

  UISaveSlotsMenu& menu() const { return *player->bed->engine->findAll<UISaveSlotsMenu>().front(); }
  engine::SceneObject* find(const std::string& name) const {
    for (auto* widget : player->bed->engine->findAll<engine::Widget>()) {
      if (widget->canBeChosen() && widget->object().name() == name) return &widget->object();
    }
    return nullptr;
  }
  bool comesToTitle(int slot) {
    player->bed->frames(60);
    return player->wait(
        [&] { return find("Play") && Profile::singleton()->getProfileSlot() == slot; });
  }
  static bool isFresh() { return !Profile::singleton()->hasUnlockedScarab(); }

  std::unique_ptr<Player> player;
};

TEST_P(SaveSlots, KeepProfilesApart) {
  begin(GetParam());
  ASSERT_TRUE(player->choose("Second"));
  ASSERT_TRUE(comesToTitle(1));
  EXPECT_TRUE(isFresh());
  player->restart();
  if (GetParam() == Way::Pad) player->bed->hands.plugInPad();
  ASSERT_TRUE(comesToTitle(1)) << "the last one used";

  open(GetParam());
  ASSERT_TRUE(player->choose("First"));
  ASSERT_TRUE(comesToTitle(0));
  EXPECT_FALSE(isFresh());
}

TEST_P(SaveSlots, AreDeletedOnPurposeOnly) {
  begin(GetParam());
  ASSERT_TRUE(player->choose("Delete"));
  menu().deleteEntry(2);  // another request, while the question is up
  ASSERT_TRUE(player->choose("No"));
  player->bed->frames(60);
  EXPECT_TRUE(Meta::singleton()->hasSlotData(0));

  ASSERT_TRUE(player->choose("Delete"));
  menu().deleteEntry(2);
  ASSERT_TRUE(player->choose("Ok"));
  player->bed->frames(60);
  EXPECT_FALSE(Meta::singleton()->hasSlotData(0));
  EXPECT_FALSE(DuskbannerStorage::hasSaveGame(0));

  menu().closeMenu(false);
  ASSERT_TRUE(comesToTitle(0));
  EXPECT_TRUE(isFresh());
  EXPECT_EQ(Meta::singleton()->getTopScore(0), 0u);
}

INSTANTIATE_TEST_SUITE_P(By, SaveSlots,
                         testing::Values(Way::Keys, Way::Pad, Way::Mouse, Way::Touch),
                         [](const auto& info) { return engine::enumName(info.param); });

TEST(SaveSlotsQuestion, StaysForOtherHands) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  player.tap(engine::Key::LeftControl);
  ASSERT_TRUE(player.choose("Delete"));
  player.bed->frames(60);
  player.bed->hands.plugInPad();
  player.bed->hands.tap(engine::PadButton::Left);
  player.bed->frames(3);
  EXPECT_THAT(textsSeen(), testing::Contains(testing::HasSubstr("Ticket 1 goes into the trash")));
}

// Names are typed by keys, which must not choose anything meanwhile.
TEST(PlayerName, IsTypedAndKept) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  player.tap(engine::Key::LeftControl);
  ASSERT_TRUE(player.choose("Change"));
  player.bed->hands.press(engine::Key::Backspace);
  player.bed->frames(200);
  player.bed->hands.release(engine::Key::Backspace);
  player.bed->hands.type("Io");
  player.tap(engine::Key::Enter);
  EXPECT_EQ(Profile::singleton()->playerDisplayName(), "Stranger") << "too short";
  player.tap(engine::Key::Escape);
  player.bed->frames(30);
  ASSERT_TRUE(player.choose("Change")) << "nobody has to find a name";
  player.bed->hands.type("Io<q=x>");
  player.tap(engine::Key::W);
  player.tap(engine::Key::Escape);
  EXPECT_EQ(Profile::singleton()->playerDisplayName(), "Io<q=x>") << "not behind the old one";
  player.restart();
  ASSERT_TRUE(player.choose("Play"));
  EXPECT_EQ(Profile::singleton()->playerDisplayName(), "Io<q=x>");
}

// They are written anew in the next player's language, who has yet to hear of them.
TEST(SaveSlotsNews, AreForOnePlayer) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptRequested,
                               UnlockPromptRequestedData{.modesUnlocked_Daily = true});
  const auto hasHeard = [] {
    return Profile::singleton()->playerRecord().displayed.dailyModeUnlock;
  };
  EXPECT_TRUE(hasHeard());
  ASSERT_TRUE(player.wait([&] {
    player.readOn();
    return !Player::hasNews();
  }));
  player.tap(engine::Key::LeftControl);
  ASSERT_TRUE(player.choose("Second"));
  player.bed->frames(60);
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  EXPECT_EQ(Profile::singleton()->getProfileSlot(), 1);
  EXPECT_FALSE(hasHeard());
}

// Whatever else may ask for a save before the next player's is loaded.
TEST(SaveSlotsSave, IsNeverWrittenOverByAProfileThatWasNotLoadedFromIt) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  Profile::singleton()->unlockScarab();
  DuskbannerStorage::saveGame(0);
  Profile::resetSingleton();
  DuskbannerStorage::saveGame(0);
  EXPECT_TRUE(DuskbannerStorage::loadProfile(0));
  EXPECT_TRUE(Profile::singleton()->hasUnlockedScarab());
}

TEST(SaveSlotsMenu, LetsGoOfAPlayerWhoIsOnHisWay) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  player.tap(engine::Key::Enter);
  player.tap(engine::Key::LeftControl);
  const std::string guid = Profile::singleton()->playerGuid();
  ASSERT_TRUE(player.reaches<StateLedgerIntro>());
  player.bed->frames(60);
  EXPECT_FALSE(player.pressOn("Second"));
  player.bed->frames(60);
  EXPECT_EQ(Profile::singleton()->playerGuid(), guid);
}

// The name is for whoever sits down next, and brings nothing back.
TEST(PlayerName, IsWrittenOnADeletedTicket) {
  const auto deed = []() -> ChallengeInstance& {
    return *ChallengeMan::singleton()->getAchievementChallenges().front();
  };
  for (const bool isTicketTaken : {false, true}) {
    Player player;
    ASSERT_TRUE(player.wait([&] { return player.selected(); }));
    Profile::singleton()->unlockScarab();
    deed()["count"] = 1;
    DuskbannerStorage::saveGame(0);
    player.tap(engine::Key::LeftControl);
    ASSERT_TRUE(player.choose("Delete"));
    ASSERT_TRUE(player.choose("Ok"));
    player.bed->frames(60);
    ASSERT_TRUE(player.choose("Change"));
    player.bed->hands.type("Somebody new");
    player.tap(engine::Key::Enter);
    player.bed->frames(30);
    for (int i = 0; isTicketTaken && i < 3; ++i) player.tap(engine::Key::Up);
    player.tap(isTicketTaken ? engine::Key::Enter : engine::Key::Escape);
    player.bed->frames(60);
    player.restart();
    ASSERT_TRUE(player.wait([&] { return player.selected(); }));
    EXPECT_EQ(Profile::singleton()->playerDisplayName(), "Somebody new") << isTicketTaken;
    EXPECT_FALSE(Profile::singleton()->hasUnlockedScarab());
    EXPECT_EQ(deed().get("count"), 0);
  }
}

TEST(SaveSlotsWindow, StaysAsItIsForANewProfile) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  Settings::singleton()->updateValue(Settings::E_Setting::IsFullscreen, false);
  Settings::singleton()->updateValue(Settings::E_Setting::MusicVolume, 0.1f);
  Meta::singleton()->selectSlot(1);
  Profile::resetSingleton();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ProfileSlotChanged);
  EXPECT_FALSE(player.bed->display.isFullScreen());
  EXPECT_GT(Settings::singleton()->getFloatValue(Settings::E_Setting::MusicVolume), 0.5f);
}

}  // namespace
