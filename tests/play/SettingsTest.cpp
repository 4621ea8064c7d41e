#include "CallAsContent.h"
#include "FirstOf.h"
#include "GameEventDiary.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateTitle.h"
#include "menus/settings/UISettingsEntry.h"
#include "play/Player.h"
#include "save/DuskbannerStorage.h"
#include "services/platform/ConsoleHelper.h"

namespace {

using namespace N_game;
using E_Setting = Settings::E_Setting;

float volumeOfMusic() { return Settings::singleton()->getFloatValue(E_Setting::MusicVolume); }

void goBack(Player& player, Way way, const char* button) {
  if (way == Way::Keys) player.tap(engine::Key::Escape);
  if (way == Way::Pad) player.bed->hands.tap(engine::PadButton::East);
  if (way >= Way::Mouse) {
    EXPECT_TRUE(player.choose(button));
  }
}

class SettingsMenu : public testing::TestWithParam<Way> {};

// Opened in a pause, it leaves the game paused; out of both, play goes on.
TEST_P(SettingsMenu, ChangesASettingInTheMiddleOfPlayOnEveryDevice) {
  const Way way = GetParam();
  Player player(Player::OnBoard{.node = "Meadow", .way = way});
  if (way == Way::Pad) player.bed->hands.plugInPad();
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  if (way == Way::Pad) {
    player.bed->hands.tap(engine::PadButton::Menu);
  } else if (way == Way::Keys) {
    player.tap(engine::Key::Escape);
  } else {
    ASSERT_TRUE(player.choose("Pause"));
  }
  ASSERT_TRUE(player.choose("Settings"));
  const float before = volumeOfMusic();
  ASSERT_TRUE(player.choose("MusicVolume"));
  if (way == Way::Keys) player.tap(engine::Key::Left);
  if (way == Way::Pad) player.bed->hands.tap(engine::PadButton::Left);
  player.bed->frames(60);
  EXPECT_LT(volumeOfMusic(), before);

  goBack(player, way, "Close");
  player.bed->frames(30);  // nobody waits longer
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  goBack(player, way, "Resume");
  EXPECT_TRUE(player.wait([] { return SimulationTime::getSimulationSpeed() > 0; }));
  player.bed->frames(30);
  EXPECT_TRUE(player.goesOnTo([] { return Profile::singleton()->shotsFired() > 0; }));
}
INSTANTIATE_TEST_SUITE_P(, SettingsMenu,
                         testing::Values(Way::Keys, Way::Pad, Way::Mouse, Way::Touch),
                         [](const auto& way) { return std::string(engine::enumName(way.param)); });

TEST(Pause, LastsWhileTonightsRulesAreRead) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  player.tap(engine::Key::Escape);
  ASSERT_TRUE(player.choose("Modifiers"));
  player.bed->frames(90);
  player.tap(engine::Key::Escape);
  player.bed->frames(90);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  ASSERT_TRUE(player.choose("Resume"));
  EXPECT_TRUE(player.wait([] { return SimulationTime::getSimulationSpeed() > 0; }));
}

TEST(Settings, AreThereAgainTheNextEvening) {
  Player player;
  ASSERT_TRUE(player.choose("Settings"));
  player.bed->frames(60);
  player.tap(engine::Key::E);
  ASSERT_TRUE(player.choose("ShowPlayTimer"));
  ASSERT_TRUE(player.choose("SimSpeed"));
  player.tap(engine::Key::Right);
  player.restart();
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  EXPECT_TRUE(Settings::singleton()->getBoolValue(E_Setting::ShowPlayTimer));
  EXPECT_EQ(Settings::singleton()->getFloatValue(E_Setting::SimSpeed), 1);

  player.restart("practice_monsters");  // a run that is tried out
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_TRUE(Settings::singleton()->getBoolValue(E_Setting::ShowPlayTimer));
}

// What is stored, by the names of the settings.
std::map<std::string, std::string> allSettings() {
  std::map<std::string, std::string> values;
  const Settings& settings = *Settings::singleton();
  for (int i = 0; i < static_cast<int>(E_Setting::COUNT); ++i) {
    const auto setting = static_cast<E_Setting>(i);
    std::ostringstream value;
    value << settings.getFloatValue(setting) << ' ' << settings.getIntValue(setting) << ' '
          << settings.getBoolValue(setting);
    values[std::string(engine::enumName(setting))] = value.str();
  }
  return values;
}

// The rows of the page that is open, by the names of their settings.
std::vector<std::string> rowsOf(const Player& player) {
  std::vector<std::string> rows;
  for (const auto* entry : player.bed->engine->findAll<UISettingsEntry>()) {
    if (entry->isRunning() && !entry->ShouldIgnore()) rows.push_back(entry->object().name());
  }
  return rows;
}

// One after the other, on all pages. HighFPS is a phone's, and nothing sends Notifications.
TEST(Settings, CanAllBeChangedAndAreKept) {
  Player player;
  ASSERT_TRUE(player.choose("Settings"));
  player.bed->frames(60);
  std::map<std::string, std::string> before = allSettings();
  std::size_t changed = 0;
  for (int page = 0; page < 5; ++page) {
    for (const std::string& row : rowsOf(player)) {
      ASSERT_TRUE(player.choose(row));
      if (allSettings() == before) player.tap(engine::Key::Left);
      if (row == "Resolution") player.tap(engine::Key::Enter);
      const auto now = allSettings();
      for (const auto& [name, value] : now) {
        EXPECT_EQ(value != before[name], name == row) << row << " changes " << name;
      }
      before = now;
      ++changed;
    }
    player.tap(engine::Key::E);
  }
  EXPECT_EQ(changed, before.size() - 2);
  player.restart();
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  EXPECT_EQ(allSettings(), before);
}

// As content would, if it had a button for it.
void callSettings(const Player& player, std::string_view method) {
  const auto* menu = firstOf(player.bed->engine->roots(),
                             [](const auto* root) { return root->name() == "Settings"; });
  callAsContent(*menu, method);
}

TEST(Settings, LeaveARunForTheTitleButNotTheTitle) {
  Player player(Player::OnBoard{.node = "Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  player.tap(engine::Key::Escape);
  ASSERT_TRUE(player.choose("Settings"));
  player.bed->frames(60);
  callSettings(player, "quitToTitle");
  ASSERT_TRUE(player.reaches<StateTitle>());

  player.restart();
  ASSERT_TRUE(player.choose("Settings"));
  player.bed->frames(60);
  GameEventDiary diary({E_GameEvent::EGE_DemoRestart});
  callSettings(player, "quitToTitle");
  EXPECT_THAT(diary.take(), testing::IsEmpty());
}

TEST(Settings, ForgetTheGameOfThisSlotOnly) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  Settings::singleton()->updateValue(E_Setting::ShowPlayTimer, true);
  Profile::singleton()->addToPuzzlePieceTotal(3);
  for (const int slot : {0, 1}) DuskbannerStorage::saveGame(slot);
  callSettings(player, "ResetProfileData");
  EXPECT_EQ(Profile::singleton()->totalPuzzlePoints(), 0);
  EXPECT_FALSE(DuskbannerStorage::hasSaveGame(0));
  EXPECT_TRUE(DuskbannerStorage::hasSaveGame(1));
  EXPECT_TRUE(DuskbannerStorage::hasSettings(0));
}

// Whoever left the full screen stays out of it; another size waits until it is confirmed.
TEST(Settings, KeepTheWindowAsThePlayerLeftIt) {
  Player player;
  ASSERT_TRUE(player.choose("Settings"));
  player.bed->frames(60);
  player.tap(engine::Key::E);
  player.tap(engine::Key::E);
  ASSERT_TRUE(player.bed->display.fullScreen);
  ASSERT_TRUE(player.choose("IsFullscreen"));
  EXPECT_FALSE(player.bed->display.fullScreen);

  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  player.tap(engine::Key::Down);
  player.tap(engine::Key::Right);
  EXPECT_EQ(player.bed->display.current.width, 1280);
  player.tap(engine::Key::Enter);
  EXPECT_EQ(player.bed->display.current.width, 1920);

  player.restart();
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  EXPECT_FALSE(player.bed->display.fullScreen);
  EXPECT_EQ(player.bed->display.current.width, 1920);
}

// Its number is another one on each screen, if it is there at all.
TEST(Settings, KeepTheSizeOnOtherScreens) {
  for (const bool isChosen : {true, false}) {
    Player player;
    ASSERT_TRUE(player.wait([&] { return player.selected(); }));
    engine::StillDisplay& display = player.bed->display;
    if (isChosen) Settings::singleton()->updateValue(E_Setting::Resolution, 1);
    DuskbannerStorage::saveSettings(0);

    using Sizes = std::vector<engine::Resolution>;
    for (const Sizes& sizes : {Sizes{{800, 600}}, Sizes{{1024, 768}, {1920, 1080}, {2560, 1440}}}) {
      display.supported = sizes;
      display.own = sizes.back();
      Settings::reset();
      Settings::init();
      DuskbannerStorage::loadSettings(0);
      EXPECT_EQ(display.current.width, isChosen ? 1920 : display.own.width);
      DuskbannerStorage::saveSettings(0);
    }
  }
}

// Only some machines ask, so that no menu of ours has this row.
TEST(Settings, AllowNotificationsAsThePlayerToldTheMachine) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  player.bed->content.addScene("row", R"({ "objects": [{
    "name": "Notifications", "template": "settings/toggle",
    "components": [{ "UISettingsNotificationsHelper": { "settingsEntry": "." } }],
    "changes": { ".": { "set": { "UISettingsEntry": { "setting": "Notifications" } } } } }] })");
  const engine::SceneLoadRef load = player.bed->engine->loadAlso("row");
  ASSERT_TRUE(player.wait([&] { return load->isDone(); }));
  const auto* row = firstOf(player.bed->engine->findAll<engine::Toggle>(), [](const auto* toggle) {
    return toggle->object().name() == "Notifications";
  });
  for (const bool isAllowed : {true, false}) {
    UIEventDispatcher::fireEvent(E_UIEvent::AppleNotificationPermRequestComplete, isAllowed);
    EXPECT_EQ(Settings::singleton()->getBoolValue(E_Setting::Notifications), isAllowed);
    EXPECT_EQ(row->isOn(), isAllowed);
  }
}

TEST(Settings, LeaveOutWhatAMachineLacks) {
  ContentFolder folder;
  TestBed bed(folder.path());
  std::string rows;
  for (const std::string name : {"Apple", "Mac", "TvOS", "iiRcade", "Android"}) {
    rows += (rows.empty() ? "" : ",") + ("{ \"name\": \"" + name) +
            R"(", "components": [{ "UISettingsEntry": { "setting": "INVALID", "ignoreFor)" + name +
            "\": true } }] }";
  }
  bed.content.addScene("rows", "{ \"objects\": [" + rows + "] }");
  bed.open("rows");
  using N_platform::Platform;
  const std::pair<N_platform::PlatformProperties, const char*> machines[] = {
      {{.Platform = Platform::iOS, .IsApple = true}, "Apple "},
      {{.Platform = Platform::MacOS}, "Apple Mac "},
      {{.Platform = Platform::tvOS, .IsApple = true}, "Apple TvOS "},
      {{.Platform = Platform::iiRcade}, "iiRcade "},
      {N_platform::phone, "Android "},
      {N_platform::desktop, ""}};
  const auto before = ConsoleHelper::PlatformSpecificProperties;
  for (const auto& [machine, lacks] : machines) {
    ConsoleHelper::PlatformSpecificProperties = machine;
    std::string left;
    for (const auto* entry : bed.engine->findAll<UISettingsEntry>()) {
      if (entry->ShouldIgnore()) left += entry->object().name() + " ";
    }
    EXPECT_EQ(left, lacks) << engine::enumName(machine.Platform);
  }
  ConsoleHelper::PlatformSpecificProperties = before;
}

TEST(Settings, OpenOnTheTitleAfterARunWasLeftInTheMiddleOfATalk) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceStarted);
  UIEventDispatcher::fireEvent(E_UIEvent::TitleButtonRequested);
  ASSERT_TRUE(player.choose("Settings"));
  EXPECT_TRUE(player.choose("MusicVolume"));
}

}  // namespace
