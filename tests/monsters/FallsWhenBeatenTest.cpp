#include "app/events/OpenMenus.h"
#include "board/LittleBoard.h"

using namespace engine;
using namespace N_game;

namespace {

class Falls : public LittleBoard {
 protected:
  void SetUp() override {
    folder
        .add("definitions/star.json", R"({
          "Star": { "PegDefinition": { "maxHealth": { "baseValue": 10 } } },
          "drops": { "AnimationClip": { "length": 1, "tracks": [{ "path": "..", "property": "position.y", "optional": true, "keys": [[0, 0], [1, -200]] }] } } })")
        .add("templates/star.json",
             R"({ "name": "star", "components": [{ "FallsWhenBeaten": { "animation": "Fall" } }],
          "children": [{ "name": "Fall", "components": [{ "AnimationPlayer": { "clips": ["drops"] } }] }] })");
    open();
    SceneObject& object =
        bed->engine->instantiate(*bed->content.find<Template>("star"), {}, noRotation);
    star = ::makePeg(object, 1, *bed->content.find<PegDefinition>("Star")).boardActor();
  }
  void beatIt() {
    star->peg()->takeDamage(
        {.reason = E_HealthModificationReason::Impact, .amount = -10, .target = star});
    bed->frames(2);
  }
  void watchToTheEnd() {
    bed->clock.step = 1;
    bed->frames(3);
  }
  BoardActor* star = nullptr;
};

}  // namespace

TEST_F(Falls, PanelsMakeRoomAsLongAsSomebodyFalls) {
  EXPECT_FALSE(OpenMenus::isAny(Menu::Fall));
  beatIt();
  EXPECT_TRUE(OpenMenus::isAny(Menu::Fall));
  watchToTheEnd();
  EXPECT_FALSE(OpenMenus::isAny(Menu::Fall)) << "and come back";
  EXPECT_EQ(star->object().position().y, -200);
}

TEST_F(Falls, WhoWasBeatenHasGoneFromASavedBoard) {
  beatIt();
  watchToTheEnd();
  star->object().setPosition({0, 0, 0});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete);
  EXPECT_EQ(star->object().position().y, -200);
  EXPECT_FALSE(OpenMenus::isAny(Menu::Fall)) << "nobody watches it again";
}
