#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/input/ButtonClickGuard.h"
#include "engine/draw/Camera.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/board/UIBuffIndicator.h"
#include "hud/frame/HoverOnData.h"
#include "hud/frame/UIHoverTextController.h"
#include "play/Player.h"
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

  // As the mouse moves there.
  void ask(E_UIEvent event, const char* text) {
    UIEventDispatcher::fireEvent(event, HoverOnData{.text = text});
    bed->hands.moveMouse({++steps, 0});
    bed->frames(1);
  }
  std::string shown() const {
    const auto* text = hud->object().getInChildren<engine::TextRenderer>();
    return text ? text->text() : "";
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  UIHoverTextController* hud = nullptr;
  float steps = 0;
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

// A new board comes to lie under a mouse that nobody has touched.
TEST_F(HoverText, WaitsUntilTheMouseMoves) {
  bed->frames(2);
  UIEventDispatcher::fireEvent(E_UIEvent::HoverTextOn, HoverOnData{.text = "gold"});
  bed->frames(2);
  EXPECT_EQ(shown(), "");
  bed->hands.moveMouse({3, 3});
  bed->frames(1);
  EXPECT_EQ(shown(), "gold");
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

// Beside the skill's button, not on it.
TEST(HoverTextOnBoard, TellsWhatASkillDoes) {
  Player player(Player::OnBoard{.node = "Meadow", .way = Way::Mouse});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto buttons = player.bed->engine->findAll<ButtonClickGuard>();
  const auto second = std::ranges::find_if(buttons, [](const ButtonClickGuard* button) {
    const engine::SceneObject* above = button->object().parent();
    while (above && above->name() != "SecondSkill") above = above->parent();
    return above != nullptr;
  });
  ASSERT_NE(second, buttons.end());
  const engine::SceneObject& skill = (*second)->object();
  const engine::Camera& camera = *engine::Camera::showing(skill);
  player.bed->hands.moveMouse(camera.toPixels(skill.worldPosition()));
  player.bed->frames(3);
  const auto* text = player.bed->engine->findAll<UIHoverTextController>()
                         .front()
                         ->object()
                         .getInChildren<engine::TextRenderer>();
  ASSERT_TRUE(text);
  EXPECT_THAT(text->text(), testing::HasSubstr("It hits half as hard"));
  EXPECT_THAT(text->text(), testing::HasSubstr("Use it before the shot"));
  EXPECT_GT(text->object().worldPosition().y, skill.worldPosition().y + 6);

  BoardActor* hero = ObjectMan::getHeroActor();
  BuffMan::applyBuff(GameParams::getBuffDefinition("Turnip"), "", hero, hero, hero, 0, 1);
  player.bed->hands.moveMouse({0, 0});
  player.bed->frames(3);
  player.bed->hands.moveMouse(camera.toPixels(skill.worldPosition()));
  player.bed->frames(3);
  EXPECT_THAT(text->text(), testing::ContainsRegex("Turnip:.*No skills")) << "why it rests";
}

namespace {

struct Pointing {
  Pointing() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  template <class Which>
  const PegState& find(Which isIt) const {
    const auto& pegs = ObjectMan::getPegs();
    const auto peg = std::ranges::find_if(pegs, isIt);
    EXPECT_NE(peg, pegs.end());
    return **peg;
  }
  void pointAt(const engine::SceneObject& thing) {
    player.bed->hands.moveMouse(engine::Camera::showing(thing)->toPixels(thing.worldPosition()));
    player.bed->frames(5);
  }
  std::string caption() const {
    const auto* text = player.bed->engine->findAll<UIHoverTextController>()
                           .front()
                           ->object()
                           .getInChildren<engine::TextRenderer>();
    return text ? text->text() : "";
  }

  Player player{Player::OnBoard{.node = "Meadow", .way = Way::Mouse}};
};

}  // namespace

// Whoever aims passes over it: only a mouse that rests there asks.
TEST(HoverTextOnBoard, TellsWhatAPegDoes) {
  Pointing mouse;
  mouse.pointAt(
      mouse.find([](const PegState* peg) { return peg->definitionId() == "HeartJar"; }).object());
  EXPECT_EQ(mouse.caption(), "");
  mouse.player.bed->frames(70);
  EXPECT_THAT(mouse.caption(), testing::ContainsRegex("you heal [0-9]+<q=health>"));
}

TEST(HoverTextOnBoard, TellsWhatLiesOnAMonsterAndOnTheHero) {
  Pointing mouse;
  BoardActor* hero = ObjectMan::getHeroActor();
  const PegState& monster = mouse.find([](const PegState* peg) { return peg->isMonster(); });
  const BuffDefinition* frayed = GameParams::getBuffDefinition("Frayed");
  for (BoardActor* target : {monster.boardActor(), hero}) {
    BuffMan::applyBuff(frayed, "", hero, hero, target, 0, 3);
  }
  mouse.player.bed->frames(60);
  mouse.pointAt(monster.object());
  mouse.player.bed->frames(70);
  EXPECT_THAT(mouse.caption(), testing::ContainsRegex("Frayed 3:.*costs it"));
  EXPECT_THAT(mouse.caption(),
              testing::Not(testing::HasSubstr(monster.definition()->displayName())))
      << "its card says that";

  const auto signs = mouse.player.bed->engine->findAll<UIBuffIndicator>();
  const auto own = std::ranges::find_if(signs, [](const UIBuffIndicator* sign) {
    return sign->caption().find("costs you") != std::string::npos;
  });
  ASSERT_NE(own, signs.end());
  mouse.pointAt((*own)->object());
  mouse.player.bed->frames(70);
  EXPECT_EQ(mouse.caption(), (*own)->caption());
}

// The list of monsters has no room for what the words there mean.
TEST(HoverTextOnBoard, TellsWhatTheWordsInTheListMean) {
  Pointing mouse;
  const auto* wig = mouse.player.bed->content.find<PegDefinition>("StaticWig");
  mouse.pointAt(mouse.find([](const PegState* peg) { return peg->isMonster(); }).object());
  UIEventDispatcher::fireEvent(E_UIEvent::UIEnemyPanelHoverOn, wig);
  mouse.player.bed->frames(70);
  EXPECT_THAT(mouse.caption(), testing::ContainsRegex("Sparkling:.*After the shot"));
}
