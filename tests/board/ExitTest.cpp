#include "GameEventDiary.h"
#include "app/events/E_GameEvent.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateMap.h"
#include "board/Game.h"
#include "board/doors/ExitCollisionHandler.h"
#include "heroes/items/ItemInstance.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "run/map/MapState.h"
#include "run/profile/CheatDeathData.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using testing::Contains;

namespace {

bool comesToDoors(Player& player) {
  if (!player.goesOnTo([&] { return ObjectMan::getHeroState() != nullptr; })) return false;
  player.bed->frames(60);
  player.defeatMonsters();
  if (!player.goesOnTo<StatePresentExits>()) return false;
  player.bed->frames(120);  // they come in
  return true;
}

constexpr engine::Vec3 betweenDoors{19, 22, 0};

}  // namespace

TEST(Exits, DrawAHeroWhoHasMissedThem) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(comesToDoors(player));
  EXPECT_EQ(player.bed->engine->findAll<ExitCollisionHandler>().size(), 3u)
      << "the first room has three ways on";

  GameEventDiary diary;
  Game::singleton()->fireBall(betweenDoors, {});
  EXPECT_TRUE(player.reaches<StateMap>());
  const std::vector<std::string> events = diary.take();
  EXPECT_THAT(events, Contains("StartExitAttraction"));
  EXPECT_THAT(events, Contains("HeroReachedExit").Times(1));
}

TEST(Exits, OnlyTheFirstOneTouchedCounts) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(comesToDoors(player));
  const MapState& map = *Profile::singleton()->mapState();
  const auto exits = player.bed->engine->findAll<ExitCollisionHandler>();
  const engine::Vec2 first = map.currentRoom()->getDestinationFor(exits[0]->exit());

  const CollisionInfo touch{.other = ObjectMan::getHeroActor()->physics()};
  GameEventDiary diary;
  for (ExitCollisionHandler* exit : exits) {
    exit->object().get<EnginePhysicsObject>()->onCollision(touch);
  }
  ASSERT_TRUE(player.reaches<StateMap>());
  EXPECT_THAT(diary.take(), Contains("HeroReachedExit").Times(1));
  EXPECT_EQ(map.currentPosition(), first);
}

// Nobody is left to be bumped.
TEST(Exits, LeaveTheHecklerNothingToSay) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(comesToDoors(player));
  HeroState& hero = *ObjectMan::getHeroState();
  const auto* heckler = player.bed->content.find<ItemDefinition>("Heckler");
  hero.setItem(std::make_shared<ItemInstance>(heckler, Owned::BonusProperties(), 0), false, -1);
  const float before = hero.health();
  Game::singleton()->fireBall(betweenDoors, {});
  ASSERT_TRUE(player.reaches<StateMap>());
  EXPECT_EQ(hero.health(), before);
}

// Where nobody is caught: what the end of a shot costs may be the last of its health here, too.
TEST(Exits, LeadNoDeadHeroOn) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(comesToDoors(player));
  for (const char* rule : {"Rule_NoNet", "Woe_FullJug"}) {
    RuleMan::singleton()->addActiveRule(player.bed->content.find<RuleDefinition>(rule));
  }
  CheatDeathData::saveHero();  // once a run
  ObjectMan::getHeroActor()->modifyOwnHealth(E_HealthModificationReason::Debug,
                                             1 - ObjectMan::getHeroState()->health());
  Game::singleton()->fireBall(betweenDoors, {});
  ASSERT_TRUE(
      player.wait([&] { return player.isIn<StateMap>() || player.isIn<StateDemoEndFlow>(); }));
  EXPECT_TRUE(player.isIn<StateDemoEndFlow>());
}
