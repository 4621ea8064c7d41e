#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StateFinale.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/run/StateMap.h"
#include "board/Game.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/items/LootChest.h"
#include "heroes/items/LootData.h"
#include "play/Player.h"
#include "run/map/MapState.h"

using namespace N_game;

namespace {

void drop(engine::Vec3 from, engine::Vec3 velocity = {}) {
  Game::singleton()->fireBall(from, velocity);
}

}  // namespace

// Wherever the hero is when the last monster falls, it comes down on the stage and gets the chest.
TEST(Finale, WaitsForTheHeroWhereverItIs) {
  const std::pair<const char*, void (*)()> places[] = {{"in the ballista", [] {}},
                                                       {"high up",
                                                        [] {
                                                          drop({0, 90, 0});
                                                        }},
                                                       {"just above the floor",
                                                        [] {
                                                          drop({58, 3, 0}, {0, -200, 0});
                                                        }},
                                                       {"on the spikes", [] {
                                                          drop({0, -3, 0});
                                                        }}};
  for (const auto& [place, putHero] : places) {
    SCOPED_TRACE(place);
    Player player(Player::OnBoard{"Meadow"});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    player.bed->frames(2);  // the round has begun
    ASSERT_FALSE(Profile::singleton()->savedLoot().empty());
    putHero();
    player.defeatMonsters();
    EXPECT_TRUE(player.goesOnTo<StatePresentLootChest>());
    EXPECT_TRUE(player.goesOnTo<StatePresentExits>());
    EXPECT_TRUE(Profile::singleton()->savedLoot().empty()) << "one of the chests was opened";
  }
}

// From half the board's height, whichever it is. A finger may do it, and uses no skill then.
TEST(Finale, TheHeroFallsToTheFindThatThePlayerPointsAt) {
  for (std::size_t wanted = 0; wanted < 6; ++wanted) {
    Player player(Player::OnBoard{"Meadow"});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    player.bed->frames(2);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
    drop({0, 55, 0});
    player.defeatMonsters();
    const float mana = ObjectMan::getHeroState()->mana();
    const auto chests = player.bed->engine->findAll<LootChest>();
    const engine::Vec3 place = chests[wanted]->object().worldPosition();
    const engine::Vec2 pixels = engine::Camera::main()->toPixels({place.x, 30, 0});
    wanted % 2 ? player.bed->hands.tapTouch(pixels) : player.bed->hands.moveMouse(pixels);
    ASSERT_TRUE(player.reaches<StatePresentLootChest>());
    EXPECT_NEAR(ObjectMan::getHeroBase()->object().worldPosition().x, place.x, 10);
    EXPECT_GE(ObjectMan::getHeroState()->mana(), mana);
  }
}

// The last fall can still be bent: whoever falls reads what lies where.
TEST(Finale, OnlyJarsStandBetweenTheHeroAndThePrizes) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto standing = [] {
    std::set<std::string> kinds;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->isMonster() && peg->getIsActive()) kinds.insert(peg->definitionId());
    }
    return kinds;
  };
  ASSERT_TRUE(standing().contains("Peg"));
  player.defeatMonsters();
  player.bed->frames(60);
  EXPECT_FALSE(standing().empty());
  for (const std::string& kind : standing()) {
    EXPECT_TRUE(kind.ends_with("Jar") || kind.starts_with("Potion")) << kind;
  }

  const auto pegs = ObjectMan::getPegs();
  const auto jar = std::ranges::find_if(
      pegs, [](const PegState* peg) { return peg->definitionId().ends_with("Jar"); });
  const engine::Vec3 place = (*jar)->object().worldPosition();
  drop(place + engine::Vec3(1, 12, 0));
  player.bed->frames(40);
  EXPECT_FALSE((*jar)->isAlive()) << "he breaks them in passing";
  EXPECT_NEAR(ObjectMan::getHeroBase()->object().worldPosition().x, place.x + 1, 0.1f);
}

// A saved board has its pegs where they stood before it was won.
TEST(Finale, WhoeverComesBackToTheDoorsFindsTheWayFree) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  Profile::singleton()->updateCurrentBoardState(Profile::E_BoardState::PresentingExits);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete);
  player.bed->frames(1);
  for (const PegState* peg : ObjectMan::getPegs()) {
    EXPECT_LT(peg->object().worldPosition().y, -50) << peg->definitionId();
  }
}

TEST(Finale, NamesWhatLiesInItsChests) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(2);
  player.defeatMonsters();
  player.bed->frames(60);
  std::vector<std::string> texts;
  for (const auto* one : player.bed->engine->findAll<engine::TextRenderer>()) {
    texts.push_back(one->text());
  }
  for (const LootData& loot : Profile::singleton()->savedLoot()) {
    const std::string name = loot.itemDefinition ? loot.itemDefinition->playerFacingName()
                                                 : loot.abilityDefinition->playerFacingName();
    EXPECT_THAT(texts, testing::Contains(name));
  }
}

// Less than from a jar that he breaks himself, and nothing while he lacks nothing.
TEST(Finale, HeartJarsThatStillStandComeToWhoeverIsHurt) {
  for (const bool isHurt : {false, true}) {
    Player player(Player::OnBoard{"Meadow"});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    player.defeatMonsters();
    ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
    HeroState& hero = *ObjectMan::getHeroState();
    BoardActor& actor = *ObjectMan::getHeroActor();
    actor.modifyOwnHealth(E_HealthModificationReason::Impact, hero.maxHealth());
    if (isHurt) actor.modifyOwnHealth(E_HealthModificationReason::Impact, -hero.maxHealth() / 2);
    const float before = hero.health();
    const auto jars = std::ranges::count_if(ObjectMan::getPegs(), [](const PegState* peg) {
      return peg->definitionId() == "HeartJar" && peg->health() > 0;
    });
    ASSERT_GT(jars, 0);
    player.bed->frames(30);
    const float gain = hero.health() - before;
    EXPECT_EQ(gain > 0, isHurt);
    EXPECT_LT(gain, 9 * static_cast<float>(jars));
  }
}

// Whoever points at it learns what a find is while there are still monsters to beat.
TEST(Finale, FindsExplainThemselvesBeforeTheShotThatMayWin) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg->isDefeatRequiredToExit()) peg->setHealth(1);
  }
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
  const auto chests = player.bed->engine->findAll<LootChest>();
  ASSERT_EQ(chests.size(), 6u);
  engine::SceneObject& chest = chests[1]->object();
  const auto isTold = [&] { return chest.findChild("Effect")->isActive(); };
  const engine::Vec2 find =
      engine::Camera::main()->toPixels(chest.findPath("Shelf/Loot")->worldPosition());
  player.bed->hands.moveMouse(find);
  player.bed->frames(3);
  EXPECT_FALSE(isTold()) << "one passes there while one aims";
  player.bed->frames(40);
  EXPECT_TRUE(isTold());
  player.bed->hands.moveMouse(find - engine::Vec2(0, 300));
  player.bed->frames(3);
  EXPECT_FALSE(isTold());
}

TEST(Finale, TheGroundBetweenTheDoorsLeadsToTheNearest) {
  for (const auto& [x, exit] :
       {std::pair(-8.0f, MapRoom::E_Exit::Left), {8.0f, MapRoom::E_Exit::Right}}) {
    Player player(Player::OnBoard{"Meadow"});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    player.defeatMonsters();
    const MapState& map = *Profile::singleton()->mapState();
    if (map.currentRoom()->hasExit(MapRoom::E_Exit::Middle)) continue;
    const engine::Vec2 destination = map.currentRoom()->getDestinationFor(exit);
    ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
    player.bed->frames(120);
    drop({x, 10, 0});
    ASSERT_TRUE(player.reaches<StateMap>());
    EXPECT_EQ(map.currentPosition(), destination);
  }
}

TEST(Finale, NobodySlipsPastTheDoors) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
  player.bed->frames(120);
  BoardActor* hero = ObjectMan::getHeroActor();
  const auto height = [&] { return hero->object().worldPosition().y; };
  BuffMan::applyBuff(GameParams::getBuffDefinition("BesideHimself"), "", hero, hero, hero, 0, 1);
  drop({20, 20, 0}, {0, -60, 0});
  player.bed->frames(60);
  EXPECT_GT(height(), 0) << "a side-step passes pegs, not the ground";

  BuffMan::removeBuff({.definition = GameParams::getBuffDefinition("BesideHimself"),
                       .shouldRemoveAllStacks = true,
                       .target = hero});
  drop({20, -40, 0});
  EXPECT_TRUE(player.wait([] { return ObjectMan::getHeroModel()->isInBallista(); }));
  EXPECT_TRUE(player.goesOnTo<StateMap>());
}
