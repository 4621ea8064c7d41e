// Scenery that answers what the hero hits before it.
#include "board/BoardActor.h"
#include "board/LittleBoard.h"
#include "board/events/ContactEvents.h"

using namespace N_game;

namespace {

class AnsweringScenery : public LittleBoard {
 protected:
  AnsweringScenery() {
    folder.add("templates/wash.json", R"({ "position": [20, 50], "angle": 5, "components": [
      { "AnswersHits": { "reach": [10, 20], "pivot": [0, 8], "swing": 20, "rest": 1, "follower": "Drips",
                         "onHit": { "do": "SceneObject.setActive", "with": true, "to": "Drips" } } }
    ], "children": [{ "name": "Drips", "active": false }] })");
    open();
    wash = &bed->engine->instantiate(*bed->content.find<engine::Template>("wash"));
    heroActor->object().setPosition({0, 90, 0});
    bed->frames();
  }

  void hitAt(const engine::Vec3& place) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorPerformHit,
        ActorPerformHitData{.source = heroActor, .target = &makePeg("Peg", place)});
  }

  engine::SceneObject* wash = nullptr;
};

TEST_F(AnsweringScenery, SwingsFromWhereItHangsAndComesToRestWhereItWas) {
  const engine::Vec3 nail = wash->toWorld({0, 8, 0});
  hitAt({22, 55, 0});
  bed->frames(12);
  EXPECT_GT(std::abs(wash->angle() - 5), 5);
  EXPECT_NEAR(glm::distance(wash->toWorld({0, 8, 0}), nail), 0, 0.01F);
  EXPECT_TRUE(wash->findPath("Drips")->isActive());
  bed->frames(90);
  EXPECT_NEAR(wash->angle(), 5, 0.01F);
  EXPECT_NEAR(glm::distance(wash->position(), engine::Vec3(20, 50, 0)), 0, 0.01F);
}

TEST_F(AnsweringScenery, LeavesWhatHappensElsewhereToOthers) {
  hitAt({30, 50, 0});
  bed->frames(12);
  EXPECT_NEAR(wash->angle(), 5, 0.01F);
  EXPECT_FALSE(wash->findPath("Drips")->isActive());
}

}  // namespace
