#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "play/Player.h"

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
  player.bed->frames(90);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  goBack(player, way, "Resume");
  EXPECT_TRUE(player.wait([] { return SimulationTime::getSimulationSpeed() > 0; }));
  player.bed->frames(30);
  EXPECT_TRUE(player.goesOnTo([] { return Profile::singleton()->shotsFired() > 0; }));
}
INSTANTIATE_TEST_SUITE_P(, SettingsMenu,
                         testing::Values(Way::Keys, Way::Pad, Way::Mouse, Way::Touch),
                         [](const auto& way) { return std::string(engine::enumName(way.param)); });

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

TEST(Settings, OpenOnTheTitleAfterARunWasLeftInTheMiddleOfATalk) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceStarted);
  UIEventDispatcher::fireEvent(E_UIEvent::TitleButtonRequested);
  ASSERT_TRUE(player.choose("Settings"));
  EXPECT_TRUE(player.choose("MusicVolume"));
}

}  // namespace
