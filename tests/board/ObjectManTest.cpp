#include "TestBed.h"
#include "board/MakePeg.h"
#include "engine/objects/Collider.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

class Pegs : public testing::Test {
 protected:
  Pegs() {
    monster.isMonster = true;
    engine::SceneObject::make("Services").add<ObjectMan>();
  }

  PegState& make(int index, const PegDefinition& definition, const engine::Vec3& place = {}) {
    engine::SceneObject& object = bed.engine->instantiate(
        *bed.content.find<engine::Template>("peg"), place, engine::noRotation);
    return makePeg(object, index, definition);
  }

  static std::vector<int> order() {
    std::vector<int> indices;
    for (const PegState* peg : ObjectMan::getPegs()) indices.push_back(peg->index());
    return indices;
  }

  ContentFolder folder;
  TestBed bed{folder
                  .add("templates/peg.json", R"({ "name": "Peg", "components": [
                    { "SphereCollider": { "radius": 1 } }, { "EnginePhysicsObject": {} }] })")
                  .path()};
  PegDefinition plain, monster;
};

}  // namespace

// Saves and seeded choices lean on it.
TEST_F(Pegs, ANewOneTakesThePlaceThatWasLeftLast) {
  for (int index = 1; index <= 4; ++index) make(index, plain);
  ObjectMan::unregisterPeg(2);
  ObjectMan::unregisterPeg(3);
  make(9, plain);
  EXPECT_THAT(order(), ElementsAre(1, 9, 4));
  make(8, plain);
  PegState& second = make(1, plain);
  EXPECT_THAT(order(), ElementsAre(1, 8, 9, 4));
  EXPECT_EQ(ObjectMan::getPeg(1), &second);
}

TEST_F(Pegs, ChangesWaitForTheEndOfALockAndRemovalsComeLast) {
  make(1, plain);
  make(2, plain);
  const auto fail = [&] {
    const ObjectMan::Lock lock;
    make(3, plain);
    make(4, plain);
    ObjectMan::unregisterPeg(4);
    ObjectMan::unregisterPeg(2);
    make(2, plain);
    EXPECT_THAT(order(), ElementsAre(1, 2));
    throw std::runtime_error("a mistake in the board's frame");
  };
  EXPECT_THROW(fail(), std::runtime_error);
  EXPECT_THAT(order(), ElementsAre(1, 3));
}

TEST_F(Pegs, TheNearestMonsterIsOneThatCanBeHit) {
  make(1, plain, {0, 1, 0});
  PegState& untouchable = make(2, monster, {0, 2, 0});
  make(3, monster, {0, 3, 0}).setHealth(0);
  PegState& near = make(4, monster, {0, 4, 1});
  make(5, monster, {0, 4, -1});
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg->index() != 3) peg->setHealth(1);
  }
  untouchable.object().get<engine::SphereCollider>()->setEnabled(false);

  EXPECT_EQ(ObjectMan::getNearestMonsterPeg({}), &near) << "the first of two equally near";
  EXPECT_EQ(ObjectMan::getNearestMonsterPeg({}, {near.boardActor()})->index(), 5);
  EXPECT_EQ(ObjectMan::getNearestMonsterPeg({}, {}, {&plain})->index(), 1);
  const engine::Vec2 direction = ObjectMan::getDirectionToNearestMonster({});
  EXPECT_NEAR(direction.y, 4 / std::sqrt(17.0f), 1e-5f) << "its depth counts";
}
