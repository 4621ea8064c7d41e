#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/buffs/BuffMan.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// What can be seen on the hero.
class HeroLooks : public testing::Test {
 protected:
  HeroLooks() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  static void apply(const char* buff, int stacks) {
    BoardActor* hero = ObjectMan::getHeroActor();
    BuffMan::applyBuff(GameParams::getBuffDefinition(buff), "", hero, hero, hero, 0, stacks);
  }
  static engine::SceneObject& part(const char* path) {
    return *ObjectMan::getHeroModel()->object().findPath(path);
  }
  static int thornStages() {
    int shown = 0;
    for (const auto* stage : part("Puppet/Thorns").children()) shown += stage->isActive();
    return shown;
  }

  Player player{Player::OnBoard{"Meadow"}};
};

}  // namespace

TEST_F(HeroLooks, AHatStaysOverItsEyesWhileAnythingBlindsIt) {
  const auto isBlind = [&] {
    player.bed->frames(30);
    return part("Puppet/HatDown/Hat").scale().x > 0.5f;
  };
  EXPECT_FALSE(isBlind());
  apply("HatDown", 1);
  apply("Inked", 1);
  EXPECT_TRUE(isBlind());
  const auto remove = [](const char* buff) {
    BuffMan::removeBuff({.definition = GameParams::getBuffDefinition(buff),
                         .shouldRemoveAllStacks = true,
                         .target = ObjectMan::getHeroActor()});
  };
  remove("Inked");
  EXPECT_TRUE(isBlind());
  remove("HatDown");
  EXPECT_FALSE(isBlind());
}

TEST_F(HeroLooks, ThornsShowByQuartersOfItsHealth) {
  Player::undressHero();
  ObjectMan::getHeroState()->getStat(Stat::E_Type::MaxHealth)->setBaseValue(40);
  int stacks = 0;
  for (const auto& [total, stages] : std::map<int, int>{{9, 0}, {10, 1}, {39, 3}, {40, 4}}) {
    apply("Prickled", total - std::exchange(stacks, total));
    EXPECT_EQ(thornStages(), stages) << total;
  }
}

TEST_F(HeroLooks, TheHouseGaspsOnceWhenItsHealthIsGoneInFlight) {
  const auto isSlow = [] { return SimulationTime::getSimulationSpeed() < 0.5f; };
  BoardActor& hero = *ObjectMan::getHeroActor();
  player.goOn();
  ASSERT_TRUE(player.wait([] { return ObjectMan::getHeroBase()->isActive(); }));
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, -9999);
  player.bed->frames(30);  // longer than a hit holds the play
  EXPECT_TRUE(isSlow());
  ASSERT_TRUE(player.wait([&] { return !isSlow(); }));
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, -5);
  int slowFrames = 0;
  for (int i = 0; i < 60; ++i, player.bed->frames()) slowFrames += isSlow();
  EXPECT_LT(slowFrames, 30) << "it is at the end already, and hits hold the play for less";
}
