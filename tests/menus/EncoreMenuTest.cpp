#include "app/events/GameEventDispatcher.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "menus/runsetup/UIEncoreMenu.h"
#include "play/Player.h"
#include "run/profile/RunDetails.h"

using namespace N_game;

namespace {

constexpr int warrior = 0;

void press(Player& player, engine::Key key) {
  player.tap(key);
  player.bed->frames(90);
}

int rankOfRun() { return Profile::singleton()->activeRunDetails()->encoreRank(); }
bool hasRun() { return Profile::singleton()->activeRunDetails() != nullptr; }

std::string shown(const Player& player, const std::string& name) {
  for (const auto* menu : player.bed->engine->findAll<UIEncoreMenu>()) {
    return menu->object().findChild("Page")->findChild(name)->get<engine::TextRenderer>()->text();
  }
  return "";
}

}  // namespace

// Rank 0 holds, whatever another player chose here before.
TEST(EncoreMenu, ANewcomerDoesNotMeetIt) {
  const auto player = choosingAHero();
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_OnEncoreMenuOptionChanged,
      EncoreMenuOptionChangedData{GameParams::getRunParameters("Run_Encore_3"), 3});
  player->tap(engine::Key::Enter);
  ASSERT_TRUE(player->wait([] { return hasRun(); }));
  EXPECT_EQ(rankOfRun(), 0);
}

TEST(EncoreMenu, BooksAreTakenWithEveryDevice) {
  for (const Way way : {Way::Keys, Way::Pad, Way::Mouse, Way::Touch}) {
    const auto player = choosingAHero(way);
    Profile::singleton()->unlockRelic(E_Relic::EveryoneHitsHarder);
    player->goOn();
    player->bed->frames(150);
    if (way == Way::Keys) player->tap(engine::Key::Right);
    if (way == Way::Pad) {
      player->bed->hands.tap(engine::PadButton::Right);
      player->bed->frames(3);
    }
    if (way >= Way::Mouse) {
      ASSERT_TRUE(player->pressOn("Rank1"));
      player->bed->frames(3);
    }
    EXPECT_EQ(shown(*player, "Name"), "Taking Turns") << engine::enumName(way);
    player->goOn();
    ASSERT_TRUE(player->wait([] { return hasRun(); })) << engine::enumName(way);
    EXPECT_EQ(rankOfRun(), 1) << engine::enumName(way);
  }
}

TEST(EncoreMenu, LaterRanksAskForVictoriesAndRelics) {
  const auto player = choosingAHero();
  Profile& profile = *Profile::singleton();
  profile.unlockRelic(E_Relic::EveryoneHitsHarder);
  press(*player, engine::Key::Enter);
  const auto leafToRank4 = [&] {
    for (int i = 0; i < 7 && shown(*player, "Name") != "Cheap Set"; ++i) {
      player->tap(engine::Key::Left);
    }
  };
  leafToRank4();
  EXPECT_THAT(shown(*player, "Locked"), testing::HasSubstr("rank 2 or 3"));
  press(*player, engine::Key::Enter);
  EXPECT_FALSE(hasRun());

  press(*player, engine::Key::Escape);
  profile.setEncoreRankCompleted(warrior, 2);
  press(*player, engine::Key::Enter);
  leafToRank4();
  EXPECT_THAT(shown(*player, "Rules"), testing::HasSubstr("<c=red>"));
  press(*player, engine::Key::Enter);
  EXPECT_FALSE(hasRun()) << "no relic is worn";

  press(*player, engine::Key::Escape);
  profile.setRelicActive(E_Relic::EveryoneHitsHarder, true);
  press(*player, engine::Key::Enter);
  leafToRank4();
  const std::string applause = shown(*player, "Applause");
  player->tap(engine::Key::Enter);
  ASSERT_TRUE(hasRun());
  EXPECT_EQ(rankOfRun(), 4);
  EXPECT_THAT(applause, testing::EndsWith("x" + std::to_string(GameParams::getScarabMultiplier())));
}

// A step at once, a pause, then one after the other.
TEST(EncoreMenu, AHeldKeyLeafsThrough) {
  const auto player = choosingAHero();
  Profile::singleton()->unlockRelic(E_Relic::EveryoneHitsHarder);
  press(*player, engine::Key::Enter);
  player->bed->hands.press(engine::Key::Right);
  player->bed->frames(15);
  EXPECT_EQ(shown(*player, "Name"), "Taking Turns");
  player->bed->frames(25);
  EXPECT_THAT(shown(*player, "Name"), testing::AnyOf("Wheel of Woes", "Cheap Set"));
}
