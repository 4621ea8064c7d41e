#include "app/events/UIEventDispatcher.h"
#include "app/texts/StringTable.h"
#include "board/LittleBoard.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "heroes/buffs/BuffEvents.h"
#include "hud/board/UIPegHealthBar.h"
#include "hud/cards/SilentCopy.h"

using namespace N_game;
using engine::SceneObject;

namespace {

// A board with two kinds of monsters, one in two disguises, and what shows how they fare.
class EnemyPanels : public LittleBoard {
 protected:
  void SetUp() override {
    folder
        .add("definitions/enemies.json", R"({
          "card": { "AnimatorDefinition": { "states": [{ "name": "rests" }] } },
          "TintableMeshData": { "TintableMeshData": {
            "tintColorDamage": "#ffffff", "tintAnimation": [[0, 1], [0.05, 1]],
            "tintColorDealthPulse": "#ff0000", "tintDeathPulseAnimation": [[0, 1], [1, 1]] } },
          "Rat": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isDefeatRequiredToExit": true, "requiresUIEnemyPanel": true } },
          "Bat": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "requiresUIEnemyPanel": true } },
          "Grey": { "PegDefinition": { "maxHealth": { "baseValue": 5 }, "requiresUIEnemyPanel": true, "isDefeatRequiredToExit": true,
                                       "attackPower": { "baseValue": 3 }, "uiDefintionOverride": "Rat" } } })")
        .add("templates/place.json", R"({ "components": [{ "TextRenderer": { "text": "^" } },
          { "Animator": { "definition": "card" } }, { "UIEnemyModel": {} },
          { "UIEnemyPanelCountColorHelper": { "textMesh": ".", "baseColor": "#ffffff", "fullDeathColor": "#ff0000" } },
          { "UIEnemyPanelInfo": { "index": 0, "animator": ".", "levelText": "Level", "countText": ".",
              "healthText": "Health", "attackText": "Attack", "countColorHelper": ".", "hoverGO": "Hover",
              "UIEnemyModelScript": "." } }],
          "children": [{ "name": "Level", "components": [{ "TextRenderer": {} }] },
                       { "name": "Health", "components": [{ "TextRenderer": { "text": "^" } }] },
                       { "name": "Attack", "components": [{ "TextRenderer": { "text": "^" } }] },
                       { "name": "Hover" }] })")
        .add("templates/bar.json",
             R"({ "components": [{ "UIPegHealthBar": { "healthBar": "Bar", "frame": "Frame" } }],
          "children": [{ "name": "Bar" }, { "name": "Frame" }] })")
        .add("templates/cannon.json",
             R"({ "children": [{ "name": "Barrel" },
                               { "name": "Aim", "components": [{ "StaysOnBoard": {} }] }] })")
        .add("templates/number.json",
             R"({ "components": [{ "UIEnemyHoverHelper": { "remainingHealthText": "Text" } }],
          "children": [{ "name": "Text", "components": [{ "TextRenderer": {} }] }] })")
        .add("strings/EN/Scene.txt", "s_gameui_enemycount\nx^\n;\n");
    open();
    N_application::StringTable::load(N_application::E_StringTable::Scene);
    SceneObject::make("UI").add<UIEventDispatcher>();
  }

  void TearDown() override { N_application::StringTable::reset(); }

  SceneObject& make(const char* what, SceneObject* parent = nullptr) {
    return bed->engine->instantiate(*bed->content.find<engine::Template>(what), parent);
  }
  BoardActor& arrive(const char* kind) {
    BoardActor& actor = makePeg(kind);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegCreated,
                                   PegCreatedData{.pegState = actor.peg()});
    return actor;
  }
  static void fall(const char* kind) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegDefeated,
                                   PegDefeatedData{.definitionId = kind});
  }
  static std::string textOf(SceneObject& object) {
    return object.get<engine::TextRenderer>()->text();
  }
};

}  // namespace

TEST_F(EnemyPanels, CountTheKindThatCameAtTheirPlace) {
  SceneObject& place = make("place");
  arrive("Peg");
  EXPECT_EQ(textOf(place), "x0");
  arrive("Rat");
  arrive("Bat");
  arrive("Grey");
  EXPECT_EQ(textOf(place), "x2") << "a disguise counts among its kind";
  EXPECT_EQ(textOf(*place.findChild("Health")), "10");
  fall("Bat");
  fall("Rat");
  EXPECT_EQ(textOf(place), "x1");
  fall("Rat");
  fall("Rat");
  EXPECT_EQ(textOf(place), "x0");
  EXPECT_EQ(place.get<engine::TextRenderer>()->color(), (engine::Color{1, 0, 0, 1}));
}

TEST_F(EnemyPanels, DescribeAKindByItselfThoughADisguiseCameFirst) {
  SceneObject& place = make("place");
  arrive("Grey");
  EXPECT_EQ(textOf(*place.findChild("Health")), "5");
  arrive("Rat");
  EXPECT_EQ(textOf(*place.findChild("Health")), "10");
  EXPECT_EQ(textOf(place), "x2");
}

TEST_F(EnemyPanels, TellWhatAKindCanTakeAndHowHardItHitsNow) {
  SceneObject& place = make("place");
  BoardActor& rat = arrive("Rat");
  rat.modifyOwnHealth(E_HealthModificationReason::Impact, -4);
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_UpdateEnemyUIAttackDisplay,
      UpdateEnemyUIAttackDisplayData{.newValue = 7, .pegDefinition = rat.peg()->definition()});
  arrive("Rat");
  EXPECT_EQ(textOf(*place.findChild("Health")), "10");
  EXPECT_EQ(textOf(*place.findChild("Attack")), "<c=positive>7");
  fall("Rat");
  fall("Rat");
  arrive("Rat");
  EXPECT_EQ(textOf(*place.findChild("Attack")), "0") << "its own, not that of those who fell";
  arrive("Grey");
  EXPECT_EQ(textOf(*place.findChild("Attack")), "3") << "that of the hardest hitter";
}

TEST_F(EnemyPanels, ABarShowsItsOwnMonstersHealth) {
  BoardActor& rat = makePeg("Rat");
  BoardActor& bat = makePeg("Bat");
  SceneObject& bar = make("bar", &rat.object());
  bar.get<UIPegHealthBar>()->init(rat.peg()->index(), 10, 10);
  bat.modifyOwnHealth(E_HealthModificationReason::Impact, -5);
  bed->frames(2);
  EXPECT_EQ(bar.findChild("Bar")->scale().x, 1);
  rat.modifyOwnHealth(E_HealthModificationReason::Impact, -4);
  bed->frames(2);
  EXPECT_FLOAT_EQ(bar.findChild("Bar")->scale().x, 0.6f);
}

TEST_F(EnemyPanels, TheHurtFlashAndThePetrifiedAreGreyUntilTheLastOfItIsGone) {
  BoardActor& rat = makePeg("Rat");
  SceneObject& look = SceneObject::make("Look", &rat.object());
  auto& picture = look.add<engine::SpriteRenderer>();
  look.add(*engine::Type::find("TintableMeshController"));
  bed->frames();
  rat.modifyOwnHealth(E_HealthModificationReason::Impact, -1);
  bed->frames();
  EXPECT_EQ(picture.finish().replacePercent, 1);
  bed->frames(10);
  EXPECT_EQ(picture.finish().replacePercent, 0);

  BuffDefinition stone;
  stone.types = {BuffDefinition::E_Type::Petrified};
  const auto apply = [&](E_StackAdditionResult result) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_BuffApplied,
        BuffAppliedData{.definition = &stone, .target = &rat, .result = result});
  };
  const auto remove = [&] {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_BuffRemoved,
                                   BuffRemovedData{.definition = &stone, .target = &rat});
  };
  apply(E_StackAdditionResult::NewStackAdded);
  apply(E_StackAdditionResult::StacksRefreshed);
  apply(E_StackAdditionResult::NewStackAdded);
  remove();
  EXPECT_EQ(picture.finish().desaturation, 1);
  remove();
  remove();
  EXPECT_EQ(picture.finish().desaturation, 0);
  apply(E_StackAdditionResult::NewStackAdded);
  EXPECT_EQ(picture.finish().desaturation, 1);
}

TEST_F(EnemyPanels, TellTheHealthOfAKindInAllItsDisguises) {
  const auto isShown = [](SceneObject& number) { return number.findChild("Text")->isActive(); };
  SceneObject& rat = make("number", &arrive("Rat").object());
  SceneObject& bat = make("number", &arrive("Bat").object());
  const PegDefinition* latest = arrive("Grey").peg()->definition();
  UIEventDispatcher::fireEvent(E_UIEvent::UIEnemyPanelHoverOn, latest);
  EXPECT_TRUE(isShown(rat));
  EXPECT_FALSE(isShown(bat));
  UIEventDispatcher::fireEvent(E_UIEvent::UIEnemyPanelHoverOff, latest);
  EXPECT_FALSE(isShown(rat));
}

TEST_F(EnemyPanels, AndDoorsLeaveOutWhatIsOfUseOnTheBoardOnly) {
  const auto* cannon = bed->content.find<engine::Template>("cannon");
  SceneObject& likeness = makeSilentCopy(*cannon, SceneObject::make("Door"));
  EXPECT_NE(likeness.findChild("Barrel"), nullptr);
  EXPECT_EQ(likeness.findChild("Aim"), nullptr);
}
