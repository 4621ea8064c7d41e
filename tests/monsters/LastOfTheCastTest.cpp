#include "app/events/OpenMenus.h"
#include "board/LittleBoard.h"

using namespace engine;
using namespace N_game;

namespace {

class Pair : public LittleBoard {
 protected:
  void SetUp() override {
    folder
        .add("definitions/pair.json", R"({
          "Wheel": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isDefeatRequiredToExit": true } },
          "Dragon": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isDefeatRequiredToExit": true } },
          "rolls": { "AnimationClip": { "length": 1, "tracks": [] } } })")
        .add("templates/wheel-falls.json", R"({ "name": "Fall", "components": [
          { "AnimationPlayer": { "clips": ["rolls"] } }, { "FallsWhenBeaten": { "animation": ".", "isBeaten": true } }] })")
        .add("templates/dragon-falls.json", R"({ "name": "Fall", "template": "wheel-falls" })")
        .add("templates/cast.json", R"({ "name": "cast", "components": [
          { "LastOfTheCast": { "monster": "Wheel", "fall": "wheel-falls" } },
          { "LastOfTheCast": { "monster": "Dragon", "fall": "dragon-falls" } }] })");
    open();
    bed->engine->instantiate(*bed->content.find<Template>("cast"), {}, noRotation);
  }
  void beat(BoardActor& monster) {
    monster.peg()->takeDamage(
        {.reason = E_HealthModificationReason::Impact, .amount = -10, .target = &monster});
    bed->frames(2);
  }
};

}  // namespace

TEST_F(Pair, OnlyTheLastFallsAsABossDoes) {
  BoardActor& wheel = makePeg("Wheel");
  BoardActor& dragon = makePeg("Dragon");
  beat(dragon);
  EXPECT_FALSE(OpenMenus::isAny(Menu::Fall));
  beat(wheel);
  EXPECT_TRUE(OpenMenus::isAny(Menu::Fall)) << "the panels make room";
  EXPECT_TRUE(wheel.object().findChild("Fall"));
  EXPECT_FALSE(dragon.object().findChild("Fall"));
  bed->clock.step = 1;
  bed->frames(3);
  EXPECT_FALSE(OpenMenus::isAny(Menu::Fall)) << "and come back";
}
