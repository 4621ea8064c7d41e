#include "GameEventDiary.h"
#include "TestBed.h"
#include "app/ExceptionHandler.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/Reactions.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/BoardEventContext.h"
#include "board/events/BoardEventCoordinator.h"
#include "board/events/Condition.h"
#include "board/events/ContactEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/profile/ScoreEvents.h"

using namespace N_game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr auto scored = E_BoardEvent::ScoreModified;
constexpr auto launched = E_BoardEvent::HeroLaunchStarted;

// Actors that write down what they hear.
class BoardEvents : public testing::Test {
 protected:
  BoardEvents() {
    engine::SceneObject& board = engine::SceneObject::make("Board");
    board.add<GameEventDispatcher>();
    board.add<ObjectMan>();
    events = &board.add<BoardEventCoordinator>();
    board.add<BoardCollisionCoordinator>();
  }

  BoardActor& make(const std::string& name) {
    const auto& ball = *bed.content.find<engine::Template>("ball");
    engine::SceneObject& object = bed.engine->instantiate(ball);
    object.setName(name);
    return object.add<BoardActor>();
  }
  void on(BoardActor& actor, E_BoardEvent event, Do::Deed deed) {
    actions.push_back(std::make_unique<Do>(std::move(deed)));
    actor.addTriggerBlock({"test", {{event, &yes, {actions.back().get()}}}}, 0);
  }
  void note(BoardActor& actor, E_BoardEvent event) {
    on(actor, event, [&, event](BoardEventContext&) {
      diary.push_back(actor.object().name() + " " + engine::enumName(event));
    });
  }

  static void fire(E_GameEvent event, const EventArgs& args = {}) {
    GameEventDispatcher::fireEvent(event, args);
  }
  std::vector<std::string> raise(E_BoardEvent event) {
    events->triggerEvent(event, std::make_shared<BoardEventContext>());
    return std::exchange(diary, {});
  }

  ContentFolder folder;
  TestBed bed{folder
                  .add("definitions/conditions.json", R"({
                    "IAmTarget": { "ConditionActorEquals": { "leftKey": "SELF", "rightKey": "TARGET" } },
                    "IAmNotTarget": { "ConditionNot": { "condition": "IAmTarget" } },
                    "Yes": { "ConditionTrue": {} },
                    "IAmLivingTarget": { "ConditionAnd": { "left": "Yes", "right": "IAmTarget" } }})")
                  .add("templates/ball.json", R"({ "name": "Ball", "components": [
                    { "SphereCollider": { "radius": 1 } }, { "EnginePhysicsObject": {} }] })")
                  .path()};
  std::vector<std::unique_ptr<Do>> actions;
  std::vector<std::string> diary;
  BoardEventCoordinator* events = nullptr;
  BoardActor &a = make("a"), &b = make("b");
};

}  // namespace

TEST_F(BoardEvents, ThatAnswerThemselvesComeToAnEndAndAreTold) {
  on(a, scored, [&](BoardEventContext&) { raise(scored); });
  raise(scored);
  EXPECT_THAT(bed.messages, ElementsAre(HasSubstr("ScoreModified is answered by itself")));
  bed.engine->frame();
  note(b, launched);
  EXPECT_THAT(raise(launched), ElementsAre("b HeroLaunchStarted")) << "the next frame begins anew";
}

TEST_F(BoardEvents, RaisedByAReactionComeAfterAllReceiversAndInTheirOrder) {
  on(a, scored, [&](BoardEventContext&) {
    EXPECT_THAT(raise(launched), IsEmpty());
    EXPECT_THAT(raise(E_BoardEvent::PegScored), IsEmpty());
  });
  for (const E_BoardEvent event : {E_BoardEvent::PegScored, launched, scored}) note(b, event);
  EXPECT_THAT(raise(scored), ElementsAre("b ScoreModified", "b HeroLaunchStarted", "b PegScored"));
}

TEST_F(BoardEvents, WhoJoinsOrLeavesMeanwhileDoesSoAfterTheEvent) {
  BoardActor& late = make("late");
  bool isFirst = true;
  on(a, scored, [&](BoardEventContext&) {
    if (!std::exchange(isFirst, false)) return;
    note(late, scored);
    b.removeTriggerBlock("test", 0);
    events->triggerEvent(scored, std::make_shared<BoardEventContext>());
  });
  note(b, scored);
  // It still has the block's place in this event, but not the block.
  EXPECT_THAT(raise(scored), ElementsAre("late ScoreModified"));
  EXPECT_THAT(raise(scored), ElementsAre("late ScoreModified"));
}

TEST_F(BoardEvents, AnActorIsCalledOnceAndStaysUntilItHasLeftAsOftenAsItJoined) {
  int calls = 0;
  on(a, scored, [&](BoardEventContext&) { ++calls; });
  for (int i = 0; i < 2; ++i) events->addActorEvent(scored, a);
  raise(scored);
  EXPECT_EQ(calls, 1);
  for (const int heard : {2, 3, 3}) {
    events->removeActorEvent(scored, a);
    raise(scored);
    EXPECT_EQ(calls, heard);
  }
}

TEST_F(BoardEvents, AnActorThatIsGoneHearsNothingAndLeavesNothingBehind) {
  on(a, scored, [&](BoardEventContext&) { b.object().destroyNow(); });
  note(b, scored);
  EXPECT_THAT(raise(scored), IsEmpty());
  note(make("c"), scored);
  a.removeTriggerBlock("test", 0);
  EXPECT_THAT(raise(scored), ElementsAre("c ScoreModified"));
}

TEST_F(BoardEvents, AnErrorEndsItsEventOnlyAndIsReportedByName) {
  on(a, scored, [&](BoardEventContext& context) {
    context.set("DELTA", 3);
    events->triggerEvent(launched, std::make_shared<BoardEventContext>());
    throw std::runtime_error("torn string");
  });
  for (const E_BoardEvent event : {launched, scored}) note(b, event);
  EXPECT_THROW(raise(scored), std::runtime_error);
  const BoardEventProcessing failure = BoardActor::describeProcessing();
  EXPECT_EQ(failure.event, scored);
  EXPECT_EQ(failure.actor, "a");
  EXPECT_THAT(failure.context, HasSubstr("DELTA : 3"));

  a.removeTriggerBlock("test", 0);
  EXPECT_THAT(raise(scored), ElementsAre("b HeroLaunchStarted", "b ScoreModified"));
  EXPECT_EQ(BoardActor::describeProcessing().context, "");
}

// As when an action makes an object that can't cope with its first moment.
TEST_F(BoardEvents, AnErrorThatIsCaughtMeanwhileIsReportedByNameToo) {
  auto& watch = engine::SceneObject::make("Watch").add<ExceptionHandler>();
  on(a, scored, [](BoardEventContext&) { engine::log().exception("lost letter"); });
  raise(scored);
  EXPECT_THAT(watch.lastLog(), HasSubstr("lost letter\nEvent: ScoreModified\nActor: a\n"));
  engine::log().exception("torn string");
  EXPECT_THAT(watch.lastLog(), HasSubstr("torn string\nEvent: INVALID\nActor: \n"));
}

TEST_F(BoardEvents, BothSidesOfAHitAreToldBeforeEitherAnswers) {
  on(a, E_BoardEvent::ActorPerformHit, [&](BoardEventContext& context) {
    diary.push_back("a hears of " + context.getActor("SOURCE")->object().name());
  });
  fire(E_GameEvent::EGE_BeginPerformHitPair);
  fire(E_GameEvent::EGE_ActorPerformHit, ActorPerformHitData{&a, &b});
  fire(E_GameEvent::EGE_ActorPerformHit, ActorPerformHitData{&b, &a});
  EXPECT_THAT(diary, IsEmpty());
  fire(E_GameEvent::EGE_FinalizePerformHitPair);
  EXPECT_THAT(diary, ElementsAre("a hears of a", "a hears of b"));
}

// They are passed over, which nobody may notice.
TEST_F(BoardEvents, ThoseWhomAnEventIsNotAboutAreNotAsked) {
  const auto answers = [&](BoardActor& actor, const char* condition) {
    actions.push_back(std::make_unique<Do>([&](BoardEventContext& context) {
      const BoardActor* other = context.getActor("OTHER");
      diary.push_back(actor.object().name() + " sees " + (other ? other->object().name() : "none"));
    }));
    const auto* when = bed.content.find<Condition>(condition);
    actor.addTriggerBlock({"test", {{E_BoardEvent::ActorDodged, when, {actions.back().get()}}}}, 0);
  };
  BoardActor &c = make("c"), &twin = make("twin");
  answers(a, "IAmTarget");
  answers(b, "IAmLivingTarget");
  answers(c, "IAmNotTarget");
  answers(twin, "IAmTarget");
  twin.setBoardActorContextEntry("TARGET", &twin);  // which hides the event's own
  fire(E_GameEvent::EGE_ActorDodged, ActorDodgedData{.actor = &b});
  EXPECT_THAT(diary, ElementsAre("b sees b", "c sees b", "twin sees b"));
}

TEST_F(BoardEvents, OneContactGivesOneSequence) {
  for (const auto& [name, value] : engine::enumMembers<E_BoardEvent>()) {
    on(a, static_cast<E_BoardEvent>(value), [&, name = std::string(name)](BoardEventContext& c) {
      const bool isMine = c.getObject<EnginePhysicsObject>("SELFPHYSICS") == a.physics();
      const bool isOther = c.getActor("OTHER") == &b;
      diary.push_back(name + (isMine && isOther ? "" : " mixed up"));
    });
  }
  const CollisionInfo ofA{a.physics(), b.physics()}, ofB{b.physics(), a.physics()};
  b.physics()->onEnter(ofB);
  a.physics()->onEnter(ofA);
  b.physics()->onCollision(ofB);
  a.physics()->onCollision(ofA);
  EXPECT_THAT(
      std::exchange(diary, {}),
      ElementsAre("ActorCollisionPreEvadeTest", "ActorPreEnterCollision", "ActorEnterCollision",
                  "ActorPerformHit", "ActorPerformHit", "ActorPostPerformHit",
                  "ActorPostPerformHit", "ActorPostEnterCollision", "DONTUSEActorPreCollided",
                  "DONTUSEActorCollided", "DONTUSEActorPostCollided"));
  const CollisionPair pair(a.physics(), b.physics());
  a.physics()->onExit(pair);
  b.physics()->onExit(pair);
  EXPECT_THAT(diary, ElementsAre("ActorExitCollision"));
}

// --- What they tell

TEST_F(BoardEvents, TellWhatTheGameEventSays) {
  HeroDefinition definition;
  definition.stats = {Stat(Stat::E_Type::MaxHealth, 200), Stat(Stat::E_Type::MaxMana, 50)};
  HeroState hero(definition, 0);
  a.setHero(&hero);
  ObjectMan::registerHeroActor(&a);
  PegDefinition pegDefinition;
  PegState& peg = b.object().add<PegState>();
  peg.init(4, pegDefinition, 0);
  b.setPeg(&peg);
  ObjectMan::registerPeg(4, peg);

  BoardActor& listener = make("listener");
  for (const auto& [name, value] : engine::enumMembers<E_BoardEvent>()) {
    on(listener, static_cast<E_BoardEvent>(value),
       [&, name = std::string(name)](BoardEventContext& context) {
         std::string text = context.ToString();
         text = text.substr(text.find("User\n") + 5);
         text = text.substr(0, text.find("\tSELF :"));  // what comes after is the receiver's
         std::replace(text.begin(), text.end(), '\n', ';');
         std::erase(text, '\t');
         diary.push_back(name + "| " + text);
       });
  }

  fire(E_GameEvent::EGE_ActorHealthModified,
       ActorHealthModifiedData{.source = &a,
                               .target = &b,
                               .delta = -5,
                               .finalHealth = 20,
                               .prevHealthPercent = 50,
                               .finalHealthPercent = 40,
                               .damageType = E_DamageType::Shock});
  fire(E_GameEvent::EGE_ScoreModified, ScoreModifiedData{3, 10});
  fire(E_GameEvent::EGE_HeroReachedFloor, HeroReachedFloorData{.hitCushion = true});
  fire(E_GameEvent::EGE_HeroReachedFloor, HeroReachedFloorData{.hitCushion = false});
  fire(E_GameEvent::EGE_PegCreated, PegCreatedData{.pegState = &peg});
  fire(E_GameEvent::EGE_PegCreated, PegCreatedData{});
  fire(E_GameEvent::EGE_PegRemoved, PegRemovedData{.pegIndex = 4});
  fire(E_GameEvent::EGE_PegRemoved, PegRemovedData{.pegIndex = 5});
  EXPECT_THAT(
      diary,
      ElementsAre("ActorHealthModified| INSTIGATOR : ;SOURCE : a;TARGET : b;DELTA : -5.000000;"
                  "STARTINGVALUE : 25.000000;FINALVALUE : 20.000000;"
                  "STARTINGVALUEPERCENT : 50.000000;FINALVALUEPERCENT : 40.000000;"
                  "DAMAGETYPE : Shock;",
                  "ScoreModified| TARGET : a;DELTA : 3;FINALVALUE : 10;", "HeroHitCushion| ",
                  "HeroHitSpikes| ", "PegCreated| CREATEDPEG : b;", "PegRemoved| REMOVEDPEG : b;"));
}

TEST_F(BoardEvents, TheThreeOfACollisionShareWhatTheyTell) {
  on(a, E_BoardEvent::DONTUSEActorPreCollided, [](BoardEventContext& c) { c.set("MARK", 7); });
  on(b, E_BoardEvent::DONTUSEActorPostCollided, [&](BoardEventContext& c) {
    diary.push_back(std::to_string(c.get<int>("MARK").value_or(0)));
  });
  for (int i = 0; i < 2; ++i) fire(E_GameEvent::EGE_ActorCollided, ActorCollidedData{&a, &b});
  EXPECT_THAT(diary, ElementsAre("7", "7"));
}

// --- Actors that are to go

TEST_F(BoardEvents, ActorsAreDestroyedOnceAFrame) {
  PegDefinition definition;
  PegState& peg = a.object().add<PegState>();
  peg.init(4, definition, 0);
  a.setPeg(&peg);
  BoardActor &wisp = make("wisp"), &slow = make("slow"), &owner = make("owner");
  owner.setBoardActorContextEntry("WISP", &wisp);
  const engine::Ref<BoardActor> wispRef = &wisp, slowRef = &slow;
  GameEventDiary seen;
  const auto request = [](DestroyActorRequestedData data) {
    fire(E_GameEvent::EGE_DestroyActorRequested, data);
  };

  request({.actor = &a});
  request({.actor = &wisp, .owner = &owner, .actorContextKey = "WISP"});
  request({.actor = &wisp});
  request({.actor = &slow, .actorContextKey = "SLOW", .delay = 0.5f});
  seen.take();
  bed.clock.step = 0.1f;
  bed.frames();
  EXPECT_THAT(seen.take(),
              ElementsAre("PegRemoved", "ActorRemoved", "ActorRemoved", "ActorRemoved"));
  EXPECT_FALSE(wispRef);
  EXPECT_THAT(owner.contextEntries(), testing::SizeIs(1));  // its body
  EXPECT_THAT(bed.messages, ElementsAre(HasSubstr("Invalid owning actor")));
  EXPECT_TRUE(slowRef);
  bed.frames(6);
  EXPECT_FALSE(slowRef);
}
