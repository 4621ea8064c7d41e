#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "board/MakePeg.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroModel.h"
#include "physics/world/EnginePhysicsObject.h"

using namespace engine;
using namespace N_game;

namespace {

// A hero in flight, and one monster to its right.
class FlyingHero : public testing::Test {
 protected:
  FlyingHero() {
    SceneObject& services = SceneObject::make("Services");
    services.add<GameEventDispatcher>();
    services.add<ObjectMan>();
    hero = &make("hero", Vec3(0));
    model = hero->getInChildren<HeroModel>();
    animator = hero->getInChildren<Animator>();

    definition.isMonster = true;
    monster = &make("monster", Vec3(20, 0, 0));
    makePeg(*monster, 1, definition).setHealth(1);

    bed.frames();
    model->finishLaunchFromBallista();
  }

  SceneObject& make(const char* what, const Vec3& place) {
    return bed.engine->instantiate(*bed.content.find<Template>(what), place, noRotation);
  }
  void fly(int frames = 1) {
    for (int i = 0; i < frames; ++i) {
      model->process(bed.clock.step);
      bed.frames();
    }
  }
  void hit(const Vec3& normal, EnginePhysicsObject* other = nullptr) {
    hero->get<EnginePhysicsObject>()->onEnter({.other = other, .contact = {.normal = normal}});
  }
  float tilt() const { return model->object().angle(); }

  ContentFolder folder;
  TestBed bed{folder
                  .add("definitions/hero.json", R"({ "hero": { "AnimatorDefinition": {
                    "states": [{ "name": "flies" }, { "name": "winds-up" }, { "name": "strikes" }],
                    "any": [{ "to": "winds-up", "on": "WindUp" }, { "to": "strikes", "on": "HitEnemy" }]
                  } } })")
                  .add("templates/monster.json", R"({ "components": [
                    { "SphereCollider": { "radius": 1 } }, { "EnginePhysicsObject": {} }] })")
                  .add("templates/hero.json", R"({ "components": [
                    { "SphereCollider": { "radius": 1 } }, { "EnginePhysicsObject": {} }], "children": [
                    { "name": "Model", "components": [{ "Animator": { "definition": "hero" } },
                      { "HeroModel": { "wobbleAngle": 20, "maxWobbleAngle": 30, "wobbleDuration": 0.1,
                                       "windUpDistanceThreshold": 10 } }] }] })")
                  .path()};
  PegDefinition definition;
  SceneObject* hero = nullptr;
  SceneObject* monster = nullptr;
  HeroModel* model = nullptr;
  Animator* animator = nullptr;
};

}  // namespace

TEST_F(FlyingHero, FacesTheMonsterAndWindsUpOnceItIsNear) {
  fly(2);
  EXPECT_GT(model->object().scale().x, 0);
  EXPECT_TRUE(animator->isIn("flies"));
  monster->setPosition({-5, 0, 0});
  fly(2);
  EXPECT_LT(model->object().scale().x, 0);
  EXPECT_TRUE(animator->isIn("winds-up"));
  hit({1, 0, 0}, monster->get<EnginePhysicsObject>());
  fly(2);
  EXPECT_TRUE(animator->isIn("strikes")) << "and does not wind up again while it stays near";
}

TEST_F(FlyingHero, HitsTiltItAwayUpToALimitUntilTheRoundEnds) {
  hit({1, 0, 0});
  fly(10);
  EXPECT_NEAR(tilt(), -20, 0.01f);
  hit({1, 0, 0});
  fly(10);
  EXPECT_NEAR(tilt(), -30, 0.01f);
  hit({-1, 0, 0});
  fly(10);
  EXPECT_NEAR(tilt(), -10, 0.01f);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  EXPECT_EQ(tilt(), 0);
}

TEST_F(FlyingHero, StandsStillWhenPlayDoes) {
  model->process(0);
  EXPECT_EQ(animator->speed(), 0);
}

TEST_F(FlyingHero, IsHeldStillWhenItIsFrozen) {
  model->setFreezeState(true);
  hit(Vec3(1, 0, 0), monster->get<EnginePhysicsObject>());
  fly(5);
  EXPECT_EQ(animator->state(), "flies");
  model->setFreezeState(false);
  hit(Vec3(1, 0, 0), monster->get<EnginePhysicsObject>());
  fly(5);
  EXPECT_EQ(animator->state(), "strikes");
}
