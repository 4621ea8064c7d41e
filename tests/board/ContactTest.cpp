#include "GameEventDiary.h"
#include "TestBed.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/MakePeg.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/BoardEventCoordinator.h"
#include "board/events/ContactEvents.h"
#include "engine/objects/Collider.h"
#include "heroes/HeroState.h"
#include "physics/world/EnginePhysicsObject.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

// The hero meets a monster and a wall; who reports first is for the test to say.
class Contacts : public testing::Test {
 protected:
  Contacts() {
    engine::SceneObject& board = engine::SceneObject::make("Board");
    board.add<GameEventDispatcher>();
    board.add<BoardEventCoordinator>();
    board.add<BoardCollisionCoordinator>();
    heroDefinition.stats = {Stat(Stat::E_Type::MaxHealth, 10)};
    monsterDefinition.isMonster = true;
    monsterDefinition.maxHealth = Stat(Stat::E_Type::MaxHealth, 10);

    hero = &makeBody("hero");
    hero->object().add<BoardActor>();
    monster = &makeBody("monster");
    makePeg(monster->object(), 0, monsterDefinition);
    wall = &makeBody("wall");
  }
  static EnginePhysicsObject& makeBody(const std::string& name) {
    engine::SceneObject& object = engine::SceneObject::make(name);
    object.add<engine::SphereCollider>();
    return object.add<EnginePhysicsObject>();
  }
  void giveHero(const Stat& stat) {
    heroDefinition.stats.push_back(stat);
    state.emplace(heroDefinition, 0);
    hero->object().get<BoardActor>()->setHero(&*state);
  }

  static void touch(EnginePhysicsObject& first, EnginePhysicsObject& second) {
    const CollisionInfo a{.mine = &first, .other = &second}, b{.mine = &second, .other = &first};
    first.onEnter(a);
    second.onEnter(b);
    first.onCollision(a);
    second.onCollision(b);
  }
  static void part(EnginePhysicsObject& first, EnginePhysicsObject& second) {
    const CollisionPair pair(&first, &second);
    first.onExit(pair);
    second.onExit(pair);
  }

  ContentFolder folder;
  TestBed bed{folder.path()};
  HeroDefinition heroDefinition;
  PegDefinition monsterDefinition;
  std::optional<HeroState> state;
  EnginePhysicsObject *hero, *monster, *wall;
};

// Writes down who hits whom.
struct Hits : engine::Living {
  Hits() { events.join<&Hits::onHit>(E_GameEvent::EGE_ActorPerformHit, this); }
  void onHit(const EventArgs& args) {
    const auto& data = args.get<ActorPerformHitData>();
    list.push_back(data.source->object().name() + " hits " + data.target->object().name());
    if (fails) throw std::runtime_error("a broken tooth");
  }
  bool fails = false;
  std::vector<std::string> list;
  N_application::Subscriptions events;
};

}  // namespace

TEST_F(Contacts, AreToldOnceAndInOrder) {
  giveHero(Stat(Stat::E_Type::Defense));
  GameEventDiary diary;
  Hits hits;
  touch(*hero, *monster);
  EXPECT_THAT(
      diary.take(),
      ElementsAre("ActorCollisionPreEvadeTest", "ActorCollisionPreOnEnter", "ActorCollisionOnEnter",
                  "BeginPerformHitPair", "ActorPerformHit", "ActorPerformHit",
                  "FinalizePerformHitPair", "BeginPostPerformHitPair", "ActorPostPerformHit",
                  "ActorPostPerformHit", "FinalizePostPerformHitPair", "ActorCollisionPostOnEnter",
                  "ActorCollided"));
  EXPECT_THAT(hits.list, ElementsAre("hero hits monster", "monster hits hero"));
  part(*monster, *hero);
  EXPECT_THAT(diary.take(), ElementsAre("ActorCollisionOnExit"));
  touch(*hero, *wall);
  EXPECT_THAT(diary.take(), ElementsAre("ActorCollisionWithNonActorOnEnter"));
}

TEST_F(Contacts, WhoEvadesIsNotHit) {
  giveHero(Stat(Stat::E_Type::EvasionPercentage, 101));
  GameEventDiary diary;
  Hits hits;
  touch(*monster, *hero);
  EXPECT_THAT(hits.list, ElementsAre("hero hits monster"));
  EXPECT_THAT(diary.take(), testing::Contains("HeroEvaded").Times(1));
}

TEST_F(Contacts, ADeadMonsterLeavesTheReportToTheHero) {
  giveHero(Stat(Stat::E_Type::EvasionPercentage, 101));
  monster->object().get<PegState>()->setHealth(0);
  Hits hits;
  touch(*monster, *hero);
  EXPECT_THAT(hits.list, ElementsAre("hero hits monster", "monster hits hero"));
}

TEST_F(Contacts, AnErrorWhileHitsAreToldDoesNotSilenceTheBoard) {
  giveHero(Stat(Stat::E_Type::Defense));
  GameEventDiary diary;
  Hits hits;
  hits.fails = true;
  EXPECT_THROW(touch(*hero, *monster), std::runtime_error);
  EXPECT_EQ(diary.take().back(), "FinalizePerformHitPair");
}
