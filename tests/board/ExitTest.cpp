#include "GameEventDiary.h"
#include "app/events/E_GameEvent.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/run/StateMap.h"
#include "board/Game.h"
#include "board/doors/ExitCollisionHandler.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "run/map/MapState.h"

using namespace N_game;
using testing::Contains;

TEST(Exits, DrawAHeroWhoHasMissedThem) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.goesOnTo([&] { return ObjectMan::getHeroState() != nullptr; }));
  player.bed->frames(60);
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
  EXPECT_EQ(player.bed->engine->findAll<ExitCollisionHandler>().size(), 3u)
      << "the first room has three ways on";
  player.bed->frames(120);  // they come in

  GameEventDiary diary;
  Game::singleton()->fireBall({19, 22, 0}, {});  // between two doors
  EXPECT_TRUE(player.reaches<StateMap>());
  const std::vector<std::string> events = diary.take();
  EXPECT_THAT(events, Contains("StartExitAttraction"));
  EXPECT_THAT(events, Contains("HeroReachedExit").Times(1));
}

TEST(Exits, OnlyTheFirstOneTouchedCounts) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.goesOnTo([&] { return ObjectMan::getHeroState() != nullptr; }));
  player.bed->frames(60);
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
  player.bed->frames(120);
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
