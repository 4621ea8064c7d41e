#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StateFinale.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateRunReview.h"
#include "board/Game.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/buffs/BuffMan.h"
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
  const std::pair<const char*, void (*)()> places[] = {
      {"in the ballista", [] {}},
      {"high up", [] { drop({0, 90, 0}); }},
      {"just above the floor", [] { drop({58, 3, 0}, {0, -200, 0}); }},
      {"on the spikes", [] { drop({0, -3, 0}); }}};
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

// Developers may look at another scene from anywhere.
TEST(Finale, LeavesNoRunWhenTheCurtainClosesOverAnOpenCard) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(2);
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StatePresentLootChest>());
  ApplicationStateMachine::DEBUG_tryShow(3);
  EXPECT_TRUE(player.reaches<StateRunReview>());
  player.bed->frames(60);
  EXPECT_TRUE(ObjectMan::getHeroState());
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

TEST(Finale, TheGroundBetweenTheDoorsLeadsToTheNearest) {
  for (const auto& [x, exit] :
       {std::pair(-8.0f, MapRoom::E_Exit::Left), {8.0f, MapRoom::E_Exit::Right}}) {
    Player player(Player::OnBoard{"Meadow"});
    ASSERT_TRUE(player.wait([] { return Profile::singleton()->mapState(); }));
    const MapState& map = *Profile::singleton()->mapState();
    MapRoom& room = *Profile::singleton()->mapState()->currentRoom();
    std::erase(room.destinations, room.getDestinationFor(MapRoom::E_Exit::Middle));
    const engine::Vec2 destination = room.getDestinationFor(exit);
    ASSERT_TRUE(player.reaches<StatePlaying>());
    player.defeatMonsters();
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
  for (const float below : {-1, -8, -20, -40}) {
    drop({20, below, 0});
    EXPECT_TRUE(player.wait([&] {
      return height() > 4 || ObjectMan::getHeroModel()->isInBallista();
    })) << below;
  }
  EXPECT_TRUE(player.goesOnTo<StateMap>());
}
