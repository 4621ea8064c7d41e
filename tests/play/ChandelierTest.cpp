#include "app/flow/board/StatePlaying.h"
#include "board/pegs/PegEvents.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemInstance.h"
#include "monsters/bosses/EyeEntries.h"
#include "play/BossBoard.h"
#include "presentation/shows/GamePresentationCoordinator.h"
#include "run/map/NodeDefinition.h"

using namespace N_game;

namespace {

struct Chandelier : BossBoard {
  Chandelier() : BossBoard("board_boss_ballroom", "Ballroom") {}

  using BossBoard::the;
  static int litCount() {
    const auto lamps = all("ChandelierLamp");
    return static_cast<int>(std::count_if(lamps.begin(), lamps.end(), [](const BoardActor* lamp) {
      return !EyeEntries::isShut(*lamp);
    }));
  }
  bool areDancersTurning() const {
    return player.bed->engine->findRoot("Board")
        ->findChild("DancersLeft")
        ->get<engine::Animator>()
        ->isIn("turn");
  }
  void snuffAll() {
    for (BoardActor* lamp : all("ChandelierLamp")) touch(*lamp);
  }
  float touchBody() { return touch(the("Chandelier")); }
};

}  // namespace

TEST_F(Chandelier, IsBareWhenTheLastLampIsOutAndAfterADarkRoundTwoAreLit) {
  ASSERT_EQ(litCount(), 8);
  EXPECT_EQ(touchBody(), 0);
  EXPECT_FALSE(areDancersTurning());
  snuffAll();
  EXPECT_TRUE(areDancersTurning());
  EXPECT_EQ(litCount(), 0);
  const float whenBare = touchBody();
  EXPECT_GT(whenBare, ObjectMan::getHeroState()->getStatValue(Stat::E_Type::AttackPower) * 1.9f);

  beginNextRound();
  EXPECT_EQ(litCount(), 0);
  EXPECT_EQ(touchBody(), 0) << "it composes itself in the dark";
  beginNextRound();
  EXPECT_EQ(litCount(), 2);
  EXPECT_EQ(touchBody(), 0);
  snuffAll();
  EXPECT_GE(touchBody(), whenBare);
}

TEST_F(Chandelier, IsOpenedAgainByADarkLampAndStaysOpenUntilTheHeroLands) {
  const BoardActor& chandelier = the("Chandelier");
  snuffAll();
  beginNextRound();
  ASSERT_EQ(touchBody(), 0);
  touch(*all("ChandelierLamp").front());
  while (chandelier.health() > chandelier.peg()->maxHealth() / 2) ASSERT_GT(touchBody(), 0);
  EXPECT_EQ(litCount(), 0);
  EXPECT_GT(touchBody(), 0) << "also when it has lost half";
  beginNextRound();
  EXPECT_EQ(touchBody(), 0);
}

TEST_F(Chandelier, LosesNoThreadsWhileItsLampsBurn) {
  BoardActor& chandelier = the("Chandelier");
  const auto lostByBumping = [&] {
    const float before = chandelier.health();
    ObjectMan::getHeroActor()->performHit(chandelier);
    player.bed->frames(2);
    return before - chandelier.health();
  };
  BuffMan::applyBuff(GameParams::getBuffDefinition("Frayed"), "Frayed", &chandelier, &chandelier,
                     &chandelier, 0, 5);
  EXPECT_EQ(lostByBumping(), 0);
  snuffAll();
  EXPECT_GT(lostByBumping(), 0);
}

TEST_F(Chandelier, ComesBackFromASaveInTheDark) {
  snuffAll();
  beginNextRound();
  saveAndLoad();
  EXPECT_EQ(litCount(), 0);
  EXPECT_EQ(touchBody(), 0);
  beginNextRound();
  EXPECT_EQ(litCount(), 2);
}

// The lamps hang on its arms, each on one of its own, before and after.
TEST_F(Chandelier, HoldsItsLampsAsBefore) {
  const auto holders = [] {
    std::map<std::string, std::string> lamps;
    for (const BoardActor* lamp : all("ChandelierLamp")) {
      const std::string arm = lamp->findContextEntry("CLAIMED_EYE")->getStringValue();
      const engine::Vec3 tip =
          the("Chandelier").object().findChild(arm)->findChild("Tip")->worldPosition();
      EXPECT_LT(glm::distance(tip, lamp->object().worldPosition()), 0.1f) << arm;
      lamps[arm] = lamp->peg()->placeholderId();
    }
    return lamps;
  };
  touch(*all("ChandelierLamp")[2]);
  player.bed->frames(60);
  const auto before = holders();
  EXPECT_EQ(before.size(), 8u);
  saveAndLoad();
  player.bed->frames(60);
  EXPECT_EQ(holders(), before);
  EXPECT_EQ(litCount(), 7);
}

TEST_F(Chandelier, ComesDownBeforeTheFirstShotAndFallsWhenItIsBeaten) {
  const auto height = [] { return the("Chandelier").object().worldPosition().y; };
  const float above = 110;
  const float atHome = 57;
  engine::SceneObject::make("Shows").add<GamePresentationCoordinator>();
  player.bed->frames(30);
  EXPECT_GT(height(), above) << "the curtain opens on an empty stage";
  for (int round = 0; round < 2; ++round) {
    fire(Event::EGE_RoundIntroPresentationRequested);
    if (round == 0) player.bed->frames(240);
    EXPECT_NEAR(height(), atHome, 0.1f);
  }
  saveAndLoad();
  player.bed->frames(5);
  EXPECT_NEAR(height(), atHome, 0.1f) << "it is there already";

  HeroState& hero = *ObjectMan::getHeroState();
  hero.modifyHealth({.amount = -100});
  const float health = hero.health();
  BoardActor& chandelier = the("Chandelier");
  chandelier.peg()->takeDamage({.reason = E_HealthModificationReason::Debug,
                                .amount = -999,
                                .instigator = ObjectMan::getHeroActor(),
                                .source = ObjectMan::getHeroActor(),
                                .target = &chandelier});
  player.bed->frames(120);
  EXPECT_LT(height(), 0);
  EXPECT_EQ(hero.health(), health + 40) << "applause does the hero good";
}

TEST_F(Chandelier, TakesItsLampsAlong) {
  GameEventDispatcher::fireEvent(Event::EGE_PegRemoved,
                                 PegRemovedData{.pegIndex = the("Chandelier").peg()->index()});
  player.bed->frames(10);
  EXPECT_TRUE(all("Chandelier").empty());
  EXPECT_TRUE(all("ChandelierLamp").empty()) << "they would hang in the air";
}

// What reaches the whole stage at once is no way round the first half of the fight.
TEST(ChandelierInPlay, KeepsItsLampsLitWhenEverybodySneezes) {
  Player player(Player::OnBoard{.node = "Ballroom"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto* powder = player.bed->content.find<ItemDefinition>("SneezingPowder");
  const auto item = std::make_shared<ItemInstance>(powder, ItemInstance::BonusProperties(), 0);
  ObjectMan::getHeroState()->setItem(item, true, -1);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ItemSlotted, ItemSlottedData{item});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedFloor, HeroReachedFloorData{});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  player.bed->frames(10);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PostBuffApplication);
  player.bed->frames(10);
  const auto* hatDown = player.bed->content.find<BuffDefinition>("HatDown");
  EXPECT_TRUE(BuffMan::hasBuffApplied(&Chandelier::the("Chandelier"), hatDown, {}));
  EXPECT_EQ(Chandelier::litCount(), 8);
}
