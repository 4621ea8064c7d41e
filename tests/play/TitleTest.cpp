#include "app/events/OpenMenus.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateTitle.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Widget.h"
#include "play/Player.h"

namespace {

bool isHeard(const Player& player, const std::string& clip) {
  const auto& all = player.bed->sound.playing;
  return std::any_of(all.begin(), all.end(),
                     [&](const auto& voice) { return voice.second.clip->name() == clip; });
}

TEST(Title, IsHeardAndClosesItsCurtainBeforeTheGameEnds) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  EXPECT_TRUE(isHeard(player, "music/title"));
  ASSERT_TRUE(player.choose("Quit"));
  EXPECT_TRUE(isHeard(player, "ui/press"));
  EXPECT_FALSE(player.bed->engine->wantsToQuit());
  EXPECT_TRUE(player.wait([&] { return player.bed->engine->wantsToQuit(); }));
}

TEST(Title, OneStepDoesNotLeadFromPlayToTheWayOut) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  ASSERT_EQ(player.selected()->object().name(), "Play");
  player.tap(engine::Key::Up);
  EXPECT_EQ(player.selected()->object().name(), "Settings");
}

TEST(Title, TakesBackANewcomerWhoDoesNotSetOut) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.goesOnTo<N_game::StateCharacterSelect>());
  player.bed->frames(120);
  player.tap(engine::Key::Escape);
  ASSERT_TRUE(player.reaches<N_game::StateTitle>());
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  EXPECT_EQ(player.selected()->object().name(), "Play");
}

// He leaps away when the kinds of run come up.
TEST(Title, HasItsKnightBackAfterTheKindsOfRun) {
  Player player;
  ASSERT_TRUE(player.reaches<N_game::StateTitle>());
  N_game::Profile::singleton()->DEBUG_skipAllTutorials();
  player.bed->frames(240);  // he arrives
  const auto* knight = player.bed->engine->findRoot("Stage")->findPath("Cast/Hero");
  const float ground = knight->position().y;
  ASSERT_TRUE(player.choose("Play"));
  for (int frame = 0; frame < 180; ++frame) {
    player.readOn();  // what is new there
    player.bed->frames();
  }
  EXPECT_GT(knight->position().y, ground + 80);
  player.tap(engine::Key::Escape);
  player.bed->frames(120);
  EXPECT_NEAR(knight->position().y, ground, 0.1f);
}

// Whoever started it learns so by the exit code.
TEST(Title, EndsTheGameWhenAScreenThatAllElseNeedsIsMissing) {
  for (const char* scene : {"app", "title", "mapUI"}) {
    ContentFolder folder;
    std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
    std::filesystem::remove(folder.path() / "scenes" / (std::string(scene) + ".json"));
    Player player(folder.path());
    EXPECT_TRUE(player.wait([&] { return player.bed->engine->wantsToQuit(); })) << scene;
    EXPECT_TRUE(player.bed->engine->hasGivenUp()) << scene;
  }
}

TEST(Title, IsReachedWithoutAMapThatWasOpenedOnTheWay) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<N_game::StatePlaying>());
  N_game::ApplicationStateMachine::DEMO_triggerDemoRestart();
  player.bed->frames(2);
  player.tap(engine::Key::M);
  ASSERT_TRUE(player.reaches<N_game::StateTitle>());
  EXPECT_FALSE(N_game::OpenMenus::isAny()) << "the next run's talks would wait for it";
}

}  // namespace
