#include "board/MakePeg.h"
#include "board/events/BoardEventContext.h"
#include "heroes/actions/Action.h"
#include "heroes/dryad/CheapThornBirdController.h"
#include "physics/PhysicsBed.h"
#include "run/definitions/SimParams.h"

using namespace engine;
using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down whom a thorn has hit.
class NoteStungAction final : public Action {
 public:
  static void describe(Describe<NoteStungAction>& type) { type.base<Action>(); }
  void trigger(BoardEventContext& context) const override {
    notes.push_back(context.getActor("OTHER")->object().name());
  }
  static inline std::vector<std::string> notes;
};
const Registered<NoteStungAction> registered{"NoteStungAction"};

// Thorns of radius 1 among pegs of radius 5, between walls at 60 to either side.
class ThornBirds : public testing::Test {
 protected:
  void SetUp() override {
    NoteStungAction::notes.clear();
    folder
        .add("definitions/board.json", R"({
          "Peg": { "PegDefinition": { "size": "Large", "prefab": "target", "maxHealth": { "baseValue": 10 } } },
          "Monster": { "PegDefinition": { "size": "Large", "prefab": "target", "maxHealth": { "baseValue": 10 }, "isMonster": true } },
          "Always": { "ConditionTrue": {} },
          "Sim": { "SimDefinition": { "wallDistance": -60, "finaleFloorY": 4, "ceilingY": 180 } } })")
        .add("templates/target.json", R"({ "name": "target", "components": [
          { "SphereCollider": { "radius": 5 } }, { "EnginePhysicsObject": { "collisionGroup": "Peg" } }] })")
        .add("templates/thorn.json",
             R"({ "name": "thorn", "components": [{ "CheapThornBirdController": {
          "speed": 60, "radius": 1, "pegsToNotDestroySelfWhenHit": ["Peg"], "destroyParticles": "puff",
          "cheapTriggerBlocks": [{ "condition": "Always", "actions": [{ "NoteStungAction": {} }] }] } }] })")
        .add("templates/puff.json", R"({ "name": "puff" })");
    bed.emplace(folder);
    SimParams::setDefinition(bed->content.find<SimDefinition>("Sim"));
    SceneObject::make("Board").add<ObjectMan>();
  }
  ~ThornBirds() override { SimParams::setDefinition(nullptr); }

  void stand(const char* name, const Vec3& position, const char* kind = "Monster") {
    SceneObject& object = bed->place("target", position).object();
    object.setName(name);
    ::makePeg(object, ++_pegs, *bed->content.find<PegDefinition>(kind));
  }
  SceneObject& shoot(const Vec3& position, float angle = 0) {
    return bed->engine->instantiate(*bed->content.find<Template>("thorn"), position, turned(angle));
  }
  bool isThere(const char* name) { return bed->engine->findRoot(name); }
  std::vector<std::string> stung() { return std::exchange(NoteStungAction::notes, {}); }

  ContentFolder folder;
  std::optional<PhysicsBed> bed;

 private:
  int _pegs = 0;
};

}  // namespace

TEST_F(ThornBirds, FlyThroughPegsAndEndAtMonstersWithAnEffect) {
  stand("peg", {12, 50, 0}, "Peg");
  stand("monster", {40, 50, 0});
  stand("behind", {55, 50, 0});
  shoot({0, 50, 0});
  bed->seconds(0.2f);
  EXPECT_FALSE(stung().empty()) << "the peg, in every frame in it";
  EXPECT_TRUE(isThere("thorn"));
  bed->seconds(0.5f);
  EXPECT_EQ(stung().back(), "monster");
  EXPECT_FALSE(isThere("thorn"));
  EXPECT_TRUE(isThere("puff"));
}

TEST_F(ThornBirds, StingAllThatTheyTouchInTheirLastFrame) {
  stand("above", {20, 55.5f, 0});
  stand("below", {20, 44.5f, 0});
  stand("beside", {20, 63, 0});
  shoot({0, 50, 0});
  bed->seconds(0.5f);
  EXPECT_THAT(stung(), ElementsAre("above", "below"));
}

TEST_F(ThornBirds, EndBeyondTheWallsAndCanBeTurned) {
  stand("above", {0, 80, 0});
  SceneObject& thorn = shoot({0, 50, 0}, 180);
  bed->frames(2);
  EXPECT_LT(thorn.scale().y, 0) << "upright to the left, too";
  thorn.get<CheapThornBirdController>()->updateDirection({0, 1});
  EXPECT_GT(thorn.scale().y, 0);
  bed->seconds(0.6f);
  EXPECT_THAT(stung(), ElementsAre("above"));

  shoot({50, 50, 0});
  bed->seconds(0.5f);
  EXPECT_FALSE(isThere("thorn"));
  EXPECT_THAT(stung(), IsEmpty());
}
