#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "monsters/hazards/SuperbombController.h"
#include "play/Player.h"

using namespace N_game;

namespace {

class Superbomb : public testing::Test {
 protected:
  void begin(int world) {
    player.emplace(Player::OnBoard{.node = "PracticeFuse", .world = world});
    ASSERT_TRUE(player->reaches<StatePlaying>());
    bomb = player->bed->engine->findAll<SuperbombController>().front();
  }
  static float fullFuse(int world) { return world == 0 ? 150 : world == 1 ? 140 : 130; }
  static int goldJars() {
    const ObjectMan::Pegs pegs = ObjectMan::getPegs();
    return static_cast<int>(std::count_if(pegs.begin(), pegs.end(), [](const PegState* peg) {
      return peg->definitionId() == "GoldJar" && peg->health() > 0;
    }));
  }

  std::optional<Player> player;
  SuperbombController* bomb = nullptr;
};

}  // namespace

TEST_F(Superbomb, BurnsByTheClockOfPlay) {
  begin(1);
  EXPECT_NEAR(bomb->timer(), fullFuse(1), 1);
  const auto burnt = [&] {
    const float before = bomb->timer();
    player->bed->frames(60);
    return before - bomb->timer();
  };
  EXPECT_GT(burnt(), 0.5f);
  SimulationTime::setSuperModifier(4);
  EXPECT_LT(burnt(), 1.01f) << "a second, however fast all else goes";
  SimulationTime::removeSuperModifier();
  SimulationTime::addTimeScaleModifier("test", 0);
  EXPECT_EQ(burnt(), 0);
  EXPECT_EQ(Profile::singleton()->superbombTimer(), bomb->timer()) << "what a save will say";
}

TEST_F(Superbomb, TakesTheHeroWithItOnce) {
  begin(0);
  player->bed->clock.step = 2 * fullFuse(0);
  player->bed->frames();
  player->bed->clock.step = 1 / 60.0;
  EXPECT_EQ(ObjectMan::getHeroState()->health(), 0);
  ObjectMan::getHeroActor()->modifyOwnHealth(E_HealthModificationReason::Debug, 20);
  player->bed->frames(60);
  EXPECT_EQ(ObjectMan::getHeroState()->health(), 20);
}

TEST_F(Superbomb, OnceDefusedItBurstsTheGoldJarsWhenTheCameraHasSettled) {
  begin(0);
  const int jars = goldJars();
  ASSERT_GT(jars, 0);
  player->shootAtMonster();
  player->defeatMonsters();
  EXPECT_EQ(bomb->timer(), 0);
  EXPECT_EQ(goldJars(), jars) << "the camera is still with the hero";
  EXPECT_TRUE(player->wait([] { return goldJars() == 0; }));
}
