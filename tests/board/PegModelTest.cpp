#include "board/LittleBoard.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegModel.h"
#include "engine/animation/AnimationPlayer.h"
#include "heroes/actions/Action.h"
#include "physics/world/SimulationTime.h"

using namespace engine;
using namespace N_game;

namespace {

using State = PegModel::AnimationState;

// A monster that says with its angle what it does, and a hero far away.
class Monster : public LittleBoard {
 protected:
  void make(const std::string& more = "") {
    std::string clips;
    for (const auto& [name, length, angle, loops] :
         std::vector<std::tuple<std::string, float, int, bool>>{{"idle", 2, 1, true},
                                                                {"scratch", 0.5, 2, false},
                                                                {"hit", 0.5, 3, false},
                                                                {"recover", 0.5, 4, false},
                                                                {"cast", 0.5, 5, false},
                                                                {"lid-hit", 0.5, 6, false},
                                                                {"lid-recover", 0.5, 7, false},
                                                                {"dance", 0.5, 8, false}}) {
      clips += "\"" + name + R"(": { "AnimationClip": { "length": )" + std::to_string(length) +
               (loops ? R"(, "loops": true)" : "") + R"(, "tracks": [
                 { "property": "angle", "keys": [[0, )" +
               std::to_string(angle) + "]] }] } },";
    }
    folder.add("definitions/clips.json", "{" + clips + R"(
      "cower": { "AnimationClip": { "length": 1, "tracks": [
        { "property": "angle", "keys": [[0, 10], [1, 20]] }] } },
      "Cast": { "SetAnimationTriggerAction": { "targetActorKey": "SELF", "pegAnimationType": "Cast" } },
      "Dance": { "ModifyPegAnimationsAction": { "targetActorKey": "SELF", "replacements": [
        { "type": "FlavorIdleVariant", "clip": "dance", "shouldResetFlavorIdleVariants": true,
          "shouldPlayAnimation": true }] } },
      "Harden": { "ModifyPegAnimationsAction": { "targetActorKey": "SELF", "updateIgnoreHitFlag": "SetToTrue",
        "replacements": [{ "type": "Hit", "clip": "lid-hit" }] } } })");
    folder.add("templates/monster.json",
               R"({ "components": [
      { "AnimationPlayer": {} },
      { "PegModel": { "animation": ".", "idleLoopClip": "idle", "idleAnimationClips": ["scratch"],
        "hitAnimationClip": "hit", "hitToIdleAnimationClip": "recover", "castAnimationClip": "cast",
        "windupAnimationClip": "cower", "windupDistanceCurve": [[0, 0], [1, 1]], "windupMaxDistanceSquared": 100)" +
                   more + R"( } }], "children": [
      { "name": "Base", "components": [{ "AnimationPlayer": { "clips": ["base"] } }, { "PegBaseModel": {} }] },
      { "name": "Lid", "components": [{ "PegSceneObjectSpecificAnimation": {
        "hitAnimationClip": "lid-hit", "hitToIdleAnimationClip": "lid-recover" } }] }] })");
    folder.add("definitions/base.json", R"({ "base": { "AnimationClip": { "length": 1, "tracks": [
        { "property": "position.y", "keys": [[0, 0], [1, 8]] }] } } })");
    open();
    SceneObject& object = bed->engine->instantiate(*bed->content.find<Template>("monster"));
    PegState& peg = ::makePeg(object, 1, *bed->content.find<PegDefinition>("Monster"));
    actor = peg.boardActor();
    model = peg.model();
    model->init(1);
    bed->clock.step = 0.25f;
    bed->frames();
  }

  // What it shows after so many frames, at an eighth of the second each.
  int shownAfter(int frames) {
    for (int i = 0; i < frames; ++i) {
      model->process(SimulationTime::getDeltaSimulationTime(bed->clock.step), heroPosition,
                     Vec3(0));
      bed->frames();
    }
    return static_cast<int>(std::lround(model->object().angle()));
  }
  void hurt(float damage, SceneObject* part = nullptr) {
    actor->modifyHealth({.amount = -damage, .target = actor, .damagedSceneObject = part});
  }
  void fire(E_GameEvent event) { GameEventDispatcher::fireEvent(event); }

  BoardActor* actor = nullptr;
  PegModel* model = nullptr;
  Vec3 heroPosition{100, 0, 0};
};

}  // namespace

TEST_F(Monster, ReelsFromAHitAndStaysDownAfterTheLast) {
  make();
  EXPECT_EQ(shownAfter(1), 1);
  hurt(4);
  EXPECT_EQ(shownAfter(2), 3);
  EXPECT_EQ(shownAfter(2), 4);
  EXPECT_EQ(shownAfter(4), 1);
  hurt(6);
  EXPECT_EQ(shownAfter(9), 3);
  EXPECT_EQ(model->animationState(), State::AS_Dead);
  EXPECT_FALSE(model->isIdle());
}

TEST_F(Monster, ReelsWithThePartThatWasHit) {
  make();
  SceneObject* lid = model->object().findChild("Lid");
  hurt(1, lid);
  EXPECT_EQ(shownAfter(2), 6);
  EXPECT_EQ(shownAfter(2), 7);
}

TEST_F(Monster, ThatIgnoresHitsStillFalls) {
  make(R"(, "ignoreHits": true)");
  hurt(1);
  EXPECT_EQ(shownAfter(2), 1);
  hurt(9);
  EXPECT_EQ(shownAfter(2), 3);
  EXPECT_EQ(model->animationState(), State::AS_Dead);
}

TEST_F(Monster, CowersTheMoreTheNearerTheHeroIsInFlight) {
  make();
  heroPosition = {5, 0, 0};
  EXPECT_EQ(shownAfter(2), 1) << "not before the launch";
  fire(E_GameEvent::EGE_HeroLaunchStarted);
  EXPECT_EQ(shownAfter(1), 18);
  heroPosition = {0, 1, 0};
  EXPECT_EQ(shownAfter(1), 20);
  heroPosition = {0, 20, 0};
  EXPECT_EQ(shownAfter(1), 1);
}

TEST_F(Monster, FidgetsByTheBoardsClockOnceTheCurtainIsUp) {
  make(R"(, "idleMinMaxDelay": [10, 10])");
  const auto seesFidget = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      if (shownAfter(1) == 2) return true;
    }
    return false;
  };
  EXPECT_FALSE(seesFidget(60)) << "it lurks";
  fire(E_GameEvent::EGE_RoundBeginning);
  SimulationTime::addTimeScaleModifier("pause", 0);
  EXPECT_FALSE(seesFidget(60));
  SimulationTime::removeTimeScaleModifier("pause");
  SimulationTime::addTimeScaleModifier("hurry", 2);
  EXPECT_FALSE(seesFidget(19));
  EXPECT_TRUE(seesFidget(14)) << "where the idle loop begins anew";
  shownAfter(2);
  EXPECT_FALSE(seesFidget(12)) << "and it takes its time till the next";
  SimulationTime::reset();
}

TEST_F(Monster, StandsStillWhileItIsFrozen) {
  make();
  model->playCast();
  model->setFreezeState(true);
  shownAfter(10);
  EXPECT_EQ(model->animationState(), State::AS_Cast);
  model->setFreezeState(false);
  shownAfter(4);
  EXPECT_TRUE(model->isIdle());
}

TEST_F(Monster, TakesACastLikeAHitWhenItIsTold) {
  make(R"(, "treatCastAsHitReaction": true)");
  model->playCast();
  EXPECT_EQ(shownAfter(1), 5);
  EXPECT_EQ(shownAfter(3), 4);
  model->playCast();
  actor->peg()->setHealth(0);
  shownAfter(4);
  EXPECT_EQ(model->animationState(), State::AS_Dead);
}

TEST_F(Monster, LearnsOtherMovesByAnAction) {
  make();
  BoardEventContext context;
  context.set(ContextNamespace::KEY_SELF, Ref<BoardActor>(actor));
  bed->content.find<Action>("Dance")->trigger(context);
  EXPECT_EQ(shownAfter(1), 8);
  bed->content.find<Action>("Cast")->trigger(context);
  EXPECT_EQ(shownAfter(1), 5);
  bed->content.find<Action>("Harden")->trigger(context);
  hurt(1);
  EXPECT_EQ(shownAfter(1), 5) << "no longer minds hits";
  hurt(9);
  EXPECT_EQ(shownAfter(1), 6);
}

TEST_F(Monster, ShakesWhatItStandsOn) {
  make();
  SceneObject& base = *model->object().findChild("Base");
  hurt(1);
  shownAfter(3);
  const float before = base.position().y;
  EXPECT_GT(before, 0);
  hurt(1);
  shownAfter(1);
  EXPECT_LT(base.position().y, before);
}

TEST_F(Monster, WhoseHitWouldNeverEndIsAMistake) {
  folder.add("templates/endless.json", R"({ "components": [{ "AnimationPlayer": {} },
    { "PegModel": { "animation": ".", "hitAnimationClip": "idle" } }] })");
  make();
  EXPECT_THROW(bed->content.find<Template>("endless")->prototype(), std::exception);
}
