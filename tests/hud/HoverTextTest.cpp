#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "hud/frame/HoverOnData.h"
#include "hud/frame/UIHoverTextController.h"
#include "run/definitions/GameParams.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;
using engine::Vec3;

namespace {

struct HoverText : testing::Test {
  HoverText() {
    folder.add("scenes/stage.json", R"({ "objects": [
      { "name": "Bus", "components": [{ "GameEventDispatcher": {} }, { "UIEventDispatcher": {} }] },
      { "name": "HUD", "components": [{ "UIHoverTextController": {
          "parent": "Card", "text": "Card", "leftSideOffset": -3, "bigUIOffsetX": 50, "bigUIOffsetY": 7 } }],
        "children": [{ "name": "Card", "components": [{ "TextRenderer": {} }] }] } ] })");
    bed.emplace(folder.path());
    bed->open("stage");
    hud = bed->engine->findRoot("HUD")->get<UIHoverTextController>();
    ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
  }
  ~HoverText() override {
    ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
    GameParams::init(nullptr, nullptr);
  }

  static void ask(E_UIEvent event, const char* text) {
    UIEventDispatcher::fireEvent(event, HoverOnData{.text = text});
  }
  std::string shown() const {
    const auto* text = hud->object().getInChildren<engine::TextRenderer>();
    return text ? text->text() : "";
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  UIHoverTextController* hud = nullptr;
};

}  // namespace

TEST_F(HoverText, TheLastToAskHasTheCaption) {
  ask(E_UIEvent::HoverTextOn, "gold");
  ask(E_UIEvent::HoverTextOn, "health");
  ask(E_UIEvent::HoverTextOff, "gold");
  EXPECT_EQ(shown(), "health");
  ask(E_UIEvent::HoverTextOff, "health");
  EXPECT_EQ(shown(), "");
}

TEST_F(HoverText, KeepsAwayWhileTheHeroFlies) {
  ask(E_UIEvent::HoverTextOn, "gold");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  ask(E_UIEvent::HoverTextOn, "health");
  EXPECT_EQ(shown(), "");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  ask(E_UIEvent::HoverTextOn, "health");
  EXPECT_EQ(shown(), "health");
}

TEST_F(HoverText, StandsBesideItsPlaceTowardTheMiddle) {
  TestDefinition small;
  small.testBigUIMode = true;
  const struct {
    Vec3 place, onLarge, onSmall;
  } cases[] = {{{0, 5, 3}, {-5, 5, 0}, {50, 12, 0}},
               {{20, 5, 0}, {12, 5, 0}, {-53, 12, 0}},
               {{-20, 5, 0}, {-15, 5, 0}, {30, 12, 0}}};
  for (const auto& [place, onLarge, onSmall] : cases) {
    GameParams::init(nullptr, nullptr);
    EXPECT_EQ(hud->getFinalPosition(place), onLarge) << place.x;
    GameParams::init(nullptr, &small);
    EXPECT_EQ(hud->getFinalPosition(place), onSmall) << place.x;
  }
}
