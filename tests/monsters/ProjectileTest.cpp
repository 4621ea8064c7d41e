/*
 * Shoots missiles at pegs with sphere bodies and checks how they fly, strike, stick, chain and
 * vanish. SetUp fills a content folder with JSON, builds a PhysicsBed from it and hands the bed's
 * SimDefinition to SimParams. In the tests stand() places a target, shoot() launches a missile,
 * and bed->seconds() lets contacts turn into events, effects and notes. Outcomes are read from
 * root objects found by name, from a GameEventDiary or from the static notes, which outlive a test
 * and are therefore emptied in SetUp.
 */
#include "GameEventDiary.h"
#include "board/MakePeg.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "heroes/HeroBase.h"
#include "heroes/actions/Action.h"
#include "monsters/projectiles/ProjectileController.h"
#include "physics/PhysicsBed.h"
#include "physics/world/ColliderSpace.h"
#include "run/definitions/SimParams.h"

using namespace engine;
using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down whom a chain projectile has reached.
class NoteReachedAction final : public Action {
 public:
  static void describe(Describe<NoteReachedAction>& type) { type.base<Action>(); }
  // The spark template uses this action both for reaching a target and for finding none, so one
  // list shows the order of both. Without a target in the context it writes "nobody".
  void trigger(BoardEventContext& context) const override {
    const BoardActor* target = context.getActor(ContextNamespace::KEY_TARGET);
    notes.push_back(target ? target->object().name() : "nobody");
  }
  // Static, because the instances are created from JSON and a test has none in hand to ask.
  static inline std::vector<std::string> notes;
};
// The templates name the action by this string, so it has to be registered before a test loads
// them.
const Registered<NoteReachedAction> registered{"NoteReachedAction"};

// Projectiles among pegs with bodies. The walls stand at 60 to either side, the floor at 4.
class Projectiles : public testing::Test {
 protected:
  void SetUp() override {
    NoteReachedAction::notes.clear();
    folder
        .add("definitions/board.json", R"({
          "Peg": { "PegDefinition": { "maxHealth": { "baseValue": 10 } } },
          "Ghostly": { "PegDefinition": { "maxHealth": { "baseValue": 10 } } },
          "Monster": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isMonster": true } },
          "Sim": { "SimDefinition": { "wallDistance": -60, "finaleFloorY": 4, "ceilingY": 130 } } })")
        .add("templates/target.json", R"({ "name": "target", "components": [
          { "SphereCollider": { "radius": 5 } },
          { "EnginePhysicsObject": { "collisionGroup": "Monster", "collisionMask": ["Monster_Objects"] } }] })")
        .add("templates/feather.json", body("ProjectileController", R"("speed": 60,
          "shouldDestroyOutsideWorld": true, "shouldDestroyOnCollisionWith": ["Monster"], "destroyGOToSpawn": "puff",
          "shouldRotateToFaceDirection": true, "flipIfDirectionIsLeft": true)"))
        .add("templates/dagger.json", body("DaggerController", R"("speed": 60)"))
        .add("templates/spark.json", R"({ "name": "spark", "components": [{ "BoardActor": {} },
          { "ChainProjectileController": { "speed": 60, "launchDelay": 0.5,
            "onReachedTarget": [{ "NoteReachedAction": {} }], "onFailedToFindTarget": [{ "NoteReachedAction": {} }] } }] })")
        .add(
            "templates/splinter.json",
            body(
                "ColliderContactPointParticleHelper",
                R"("particlePrefab": "puff", "requiresLivingActor": true, "ignoreInstigator": true)"))
        .add("templates/effects.json",
             R"({ "components": [{ "ParticleMan": { "defaultCollisionPrefab": "puff" } }] })")
        .add("templates/puff.json", R"({ "name": "puff" })");
    // The bed is optional so that it can be built here, after the folder has been filled, and not
    // together with the fixture.
    bed.emplace(folder);
    SimParams::setDefinition(bed->content.find<SimDefinition>("Sim"));
    SceneObject& board = SceneObject::make("Board");
    board.add<GameEventDispatcher>();
    board.add<ObjectMan>();
  }
  // A destructor's body runs before the members are destroyed, so SimParams lets go of the
  // definition while the bed that holds it still exists.
  ~Projectiles() override { SimParams::setDefinition(nullptr); }

  // Takes the controller's component name and the inside of its JSON object, without the braces.
  // Group and mask mirror those of the target template: each side names the other's group, while
  // missiles do not name their own.
  static std::string body(const std::string& controller, const std::string& fields) {
    return R"({ "name": "missile", "components": [{ "BoardActor": {} },
      { "SphereCollider": { "radius": 1, "isTrigger": true } },
      { "EnginePhysicsObject": { "collisionGroup": "Monster_Objects", "collisionMask": ["Monster"],
        "mass": 1, "overrideGravity": true } }, { ")" +
           controller + R"(": { )" + fields + " } }] }";
  }
  // Each target is renamed, since they all come from one template, and gets an index of its own,
  // counted from 1. The kind picks the PegDefinition and so decides whether it is a monster.
  BoardActor& stand(const char* name, const Vec3& position, const char* kind = "Monster") {
    SceneObject& object = bed->place("target", position).object();
    object.setName(name);
    return *::makePeg(object, ++_pegs, *bed->content.find<PegDefinition>(kind)).boardActor();
  }
  // The angle is in degrees: 0 flies right, 180 left and -90 down.
  SceneObject& shoot(const char* what, const Vec3& position, float angle = 0) {
    return bed->engine->instantiate(*bed->content.find<Template>(what), position, turned(angle));
  }
  bool isThere(const char* name) { return bed->engine->findRoot(name); }

  ContentFolder folder;
  std::optional<PhysicsBed> bed;

 private:
  int _pegs = 0;
};

}  // namespace

TEST_F(Projectiles, EndWhereTheyStrikeWithAnEffect) {
  stand("monster", {30, 50, 0});
  GameEventDiary diary{E_GameEvent::EGE_ProjectileHasCollided, E_GameEvent::EGE_ActorRemoved};
  shoot("feather", {0, 50, 0});
  // At speed 60 the missile is near x = 12 after 0.2 seconds. The spheres of radius 5 and 1 touch
  // when its centre is at 24, after 0.4 seconds, so at 0.6 it must be gone.
  bed->seconds(0.2f);
  ASSERT_TRUE(isThere("missile"));
  EXPECT_NEAR(bed->engine->findRoot("missile")->worldPosition().x, 12, 1.5f);
  bed->seconds(0.4f);
  EXPECT_FALSE(isThere("missile"));
  EXPECT_TRUE(isThere("puff"));
  EXPECT_THAT(diary.take(), ElementsAre("ProjectileHasCollided", "ActorRemoved"));
}

TEST_F(Projectiles, PassWhoeverDoesNotTriggerThem) {
  stand("ghost", {30, 50, 0}).setShouldTriggerProjectiles(false);
  GameEventDiary diary{E_GameEvent::EGE_ProjectileHasCollided};
  shoot("feather", {0, 50, 0});
  // In 0.8 seconds it gets to about x = 48, past the ghost's far side at 35 but short of the wall
  // at 60.
  bed->seconds(0.8f);
  EXPECT_TRUE(isThere("missile"));
  EXPECT_THAT(diary.take(), IsEmpty());
}

TEST_F(Projectiles, EndBeyondTheWallsAndBelowTheFloor) {
  struct Case {
    Vec3 position;
    float angle;
    bool ends;
  };
  // Each flight covers about 18 units in 0.3 seconds: from 50 to 68, beyond the wall at 60, or
  // from a height of 10 to -8, below the floor at 4. The upward one reaches about 108 and stays
  // under the ceiling at 130.
  for (const Case& c : std::vector<Case>{{{50, 50, 0}, 0, true},
                                         {{-50, 50, 0}, 180, true},
                                         {{0, 10, 0}, -90, true},
                                         {{0, 90, 0}, 90, false},  // nobody is below it
                                         {{0, 50, 0}, 0, false}}) {
    SceneObject& missile = shoot("feather", c.position, c.angle);
    const Ref<SceneObject> there = &missile;
    bed->seconds(0.3f);
    EXPECT_EQ(!there, c.ends) << c.position.x << ", " << c.position.y;
    // A survivor is removed so that it does not fly on through the next case.
    if (there) there->destroyNow();
  }
}

// A picture is drawn flying right.
TEST_F(Projectiles, AreNeverUpsideDown) {
  SceneObject& missile = shoot("feather", {0, 50, 0}, 180);
  bed->seconds(0.1f);
  // Turned by 180 degrees the picture would stand on its head, so its y scale is negated.
  EXPECT_EQ(missile.scale(), Vec3(1, -1, 1));
  EXPECT_NEAR(std::abs(missile.angle()), 180, 0.1f);
  // Only the velocity is changed here, so the scale must follow the present direction of flight
  // and not the angle of launch.
  missile.get<EnginePhysicsObject>()->setLinearVelocity({40, 0, 0});
  bed->seconds(0.1f);
  EXPECT_EQ(missile.scale(), Vec3(1, 1, 1));
}

// It changes parents and loses its collider while the contact is still being told.
TEST_F(Projectiles, DaggersStayStuckInWhatTheyStrike) {
  BoardActor& monster = stand("monster", {30, 50, 0});
  SceneObject& dagger = shoot("dagger", {0, 50, 0});
  bed->seconds(0.6f);
  EXPECT_EQ(dagger.parent(), &monster.object());
  // The monster's centre is at 30 and its radius is 5, so the surface facing the dagger is at 25.
  EXPECT_NEAR(dagger.worldPosition().x, 25, 0.05f) << "on its surface";
  EXPECT_FALSE(dagger.get<EnginePhysicsObject>()->isPhysicsEnabled());
  // With its physics off, the dagger moves only because its new parent does.
  monster.object().setPosition({30, 70, 0});
  bed->seconds(0.1f);
  EXPECT_NEAR(dagger.worldPosition().y, 70, 0.05f);
}

TEST_F(Projectiles, ChainsVisitEachMonsterOnceButNeverTheirOwn) {
  BoardActor& owner = stand("owner", {0, 50, 0});
  stand("far", {40, 50, 0});
  BoardActor& near = stand("near", {15, 50, 0});
  stand("peg", {5, 50, 0}, "Peg");
  SceneObject& spark = shoot("spark", {0, 50, 0});
  // Set before any time passes, so that the spark knows its owner when it picks a target. The
  // owner stands at distance 0 and would otherwise be the nearest monster.
  spark.get<BoardActor>()->setBoardActorContextEntry("INSTIGATOR", &owner);
  bed->seconds(0.4f);
  EXPECT_EQ(spark.worldPosition().x, 0) << "it waits";
  // The monster is now about 18 away, still nearer than the far one at 40. The peg at 5 is nearer
  // yet, but its definition does not make it a monster.
  near.object().setPosition({15, 60, 0});  // still before it sets off
  bed->seconds(1.5f);
  ASSERT_GE(NoteReachedAction::notes.size(), 3u);
  // More notes may follow once no target is left, so only the first three are compared.
  NoteReachedAction::notes.resize(3);
  EXPECT_THAT(NoteReachedAction::notes, ElementsAre("near", "far", "nobody"));
}

TEST_F(Projectiles, ChainsComeBackForATargetThatMovedAway) {
  BoardActor& monster = stand("monster", {40, 50, 0});
  shoot("spark", {0, 50, 0});
  bed->seconds(0.7f);
  // The spark set off at 0.5 seconds and is near x = 12 now. The new place is about 23 away, or
  // 0.4 seconds of flight, so empty notes 0.8 seconds later show that it does not turn there at
  // once.
  monster.object().setPosition({0, 70, 0});
  bed->seconds(0.8f);
  EXPECT_THAT(NoteReachedAction::notes, IsEmpty());
  bed->seconds(2);
  ASSERT_FALSE(NoteReachedAction::notes.empty());
  EXPECT_EQ(NoteReachedAction::notes[0], "monster");
}

TEST_F(Projectiles, FindTheNearestPointOfEveryShape) {
  struct Case {
    std::string collider;
    Vec3 from, nearest;
  };
  // The shape sits at 10, 20, turned by 90 degrees and doubled. A sphere of radius 3 thus reaches
  // to x = 16, and a point inside it is its own nearest point. The box's height of 6 becomes 12
  // along x, which also ends at 16. The plane's normal turns to face left, so the plane stands at
  // x = 10.
  for (const Case& c : std::vector<Case>{
           {R"({ "SphereCollider": { "radius": 3 } })", {20, 20, 0}, {16, 20, 0}},
           {R"({ "SphereCollider": { "radius": 3 } })", {12, 20, 0}, {12, 20, 0}},
           {R"({ "BoxCollider": { "size": [2, 6, 2] } })", {20, 21, 0}, {16, 21, 0}},
           {R"({ "ConvexCollider": { "points": [[-1, -3, -1], [1, -3, -1], [0, 3, -1],
                                                [-1, -3, 1], [1, -3, 1], [0, 3, 1]] } })",
            {0, 20, 0},
            {7, 20, 0}},
           {R"({ "PlaneCollider": { "normal": [0, 1, 0] } })", {0, 25, 0}, {10, 25, 0}}}) {
    ContentFolder shapes;
    shapes.add(
        "templates/shape.json",
        R"({ "position": [10, 20], "angle": 90, "scale": 2, "components": [)" + c.collider + "] }");
    Content content(shapes.path());
    content.load();
    SceneObject& object = bed->engine->instantiate(*content.find<Template>("shape"));
    const Vec3 found = ColliderSpace::closestPoint(*object.get<Collider>(), c.from);
    EXPECT_LT(glm::distance(found, c.nearest), 0.01f)
        << c.collider << " " << found.x << ", " << found.y;
    object.destroyNow();
  }
}

TEST_F(Projectiles, ShowWhereTheyTouchTheLivingButNotWhoThrewThem) {
  bed->engine->instantiate(*bed->content.find<Template>("effects"));
  const auto isShownOn = [&](BoardActor& touched, BoardActor* thrower) {
    // An offset of 5 puts the splinter's centre on the target's surface, so the two overlap from
    // the start.
    SceneObject& splinter = shoot("splinter", touched.object().worldPosition() + Vec3(5, 0, 0));
    if (thrower) {
      splinter.get<BoardActor>()->setContextEntry({ContextNamespace::KEY_INSTIGATOR, thrower});
    }
    bed->seconds(0.1f);
    splinter.destroyNow();
    SceneObject* puff = bed->engine->findRoot("puff");
    // Removed so that the next call starts without a puff. Afterwards the pointer is only compared
    // with null, not followed.
    if (puff) puff->destroyNow();
    return puff != nullptr;
  };
  BoardActor& monster = stand("monster", {30, 50, 0});
  BoardActor& other = stand("other", {-30, 50, 0});
  EXPECT_TRUE(isShownOn(monster, nullptr));
  EXPECT_TRUE(isShownOn(monster, &other));
  EXPECT_FALSE(isShownOn(monster, &monster));
  // From here the same touch shows nothing, because the template requires a living actor.
  monster.peg()->setHealth(0);
  EXPECT_FALSE(isShownOn(monster, nullptr));
}
