#include "FirstOf.h"
#include "app/flow/run/StateMap.h"
#include "engine/draw/Camera.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Widget.h"
#include "menus/HeroChoice.h"
#include "run/profile/RunDetails.h"

using namespace N_game;

namespace {

constexpr E_Relic second = E_Relic::EveryoneHitsHarder;

std::string shown(const Player& player, const std::string& name) {
  for (const auto* text : player.bed->engine->findAll<engine::TextRenderer>()) {
    const engine::SceneObject* parent = text->object().parent();
    if (text->object().name() == name && parent && parent->name() == "Details") return text->text();
  }
  return "";
}

engine::Vec2 placeOf(const Player& player, const std::string& name) {
  const engine::SceneObject& thing =
      firstOf(player.bed->engine->findAll<engine::PointerTarget>(), [&](const auto* target) {
        return target->object().name() == name;
      })->object();
  return engine::Camera::showing(thing)->toPixels(thing.worldPosition());
}

void wait(Player& player) {
  for (int i = 0; i < 600; ++i) {
    player.readOn();
    player.bed->frames();
  }
}

void putOnTheSecond(Player& player, Way way) {
  if (way >= Way::Mouse) {
    ASSERT_TRUE(player.choose("Relics"));
    wait(player);
    for (int i = 0; i < 2; ++i) {  // to look at it, then to put it on
      ASSERT_TRUE(player.pressOn("Relic2"));
      player.bed->frames(5);
    }
    ASSERT_TRUE(player.choose("Close"));
  } else {
    const bool isPad = way == Way::Pad;
    const auto tap = [&](engine::Key key, engine::PadButton button) {
      if (isPad) {
        player.bed->hands.tap(button);
      } else {
        player.bed->hands.tap(key);
      }
      player.bed->frames(5);
    };
    tap(engine::Key::R, engine::PadButton::LeftBumper);
    wait(player);
    tap(engine::Key::Right, engine::PadButton::Right);
    tap(engine::Key::Enter, engine::PadButton::South);
    tap(engine::Key::Escape, engine::PadButton::East);
  }
  player.bed->frames(60);
}

}  // namespace

TEST(RelicGrid, RelicsArePutOnWithEveryDevice) {
  for (const Way way : {Way::Keys, Way::Pad, Way::Mouse, Way::Touch}) {
    SCOPED_TRACE(engine::enumName(way));
    const auto player = choosingAHero(way);
    const Profile& profile = *Profile::singleton();
    Profile::singleton()->unlockRelic(second);
    putOnTheSecond(*player, way);
    EXPECT_TRUE(profile.isRelicActive(second));
    EXPECT_EQ(profile.getActiveRelicCount(), 1);
    ASSERT_TRUE(player->goesOnTo<StateMap>()) << "the heroes listen again";
    EXPECT_EQ(profile.activeRunDetails()->hero(), E_Hero::EH_Warrior) << "and didn't before";
  }
}

TEST(RelicGrid, ALockedRelicSaysOnlyHowItIsEarned) {
  const auto player = choosingAHero();
  putOnTheSecond(*player, Way::Keys);
  EXPECT_THAT(shown(*player, "Text"), testing::HasSubstr("Win with the warrior"));
  EXPECT_THAT(shown(*player, "Text"), testing::Not(testing::HasSubstr("First bump of a shot")));
  EXPECT_FALSE(Profile::singleton()->isRelicActive(second));
}

// From the first row to the last, and from its end to its beginning.
TEST(RelicGrid, StepsGoRoundAndPutNothingOn) {
  const auto player = choosingAHero();
  player->tap(engine::Key::R);
  wait(*player);
  for (const engine::Key key : {engine::Key::Left, engine::Key::Up}) player->tap(key);
  EXPECT_EQ(shown(*player, "Name"), "No Last Curtain");
  player->bed->hands.press(engine::Key::Right);
  player->bed->frames(300);
  EXPECT_EQ(Profile::singleton()->getActiveRelicCount(), 0);
}

TEST(RelicGrid, WhoDragsAcrossItChoosesNothing) {
  const auto player = choosingAHero(Way::Mouse);
  ASSERT_TRUE(player->choose("Relics"));
  wait(*player);
  const std::string first = shown(*player, "Name");
  const engine::Vec2 relic = placeOf(*player, "Relic2");
  engine::ScriptedHands& hands = player->bed->hands;
  const auto drag = [&](const engine::Vec2& aside) {
    hands.moveMouse(relic);
    player->bed->frames(2);
    hands.press(engine::MouseButton::Left);
    for (const engine::Vec2& place : {relic + aside, relic}) {
      player->bed->frames(2);
      hands.moveMouse(place);
    }
    player->bed->frames(2);
    hands.release(engine::MouseButton::Left);
    player->bed->frames(2);
    hands.moveMouse({2, 2});
    player->bed->frames(2);
  };
  drag({0, 300});
  EXPECT_EQ(shown(*player, "Name"), first);
  drag({0, 0});
  EXPECT_NE(shown(*player, "Name"), first);
}

TEST(RelicGrid, AClickCountsAlsoWhereTheMouseHasOnlyJustCome) {
  const auto player = choosingAHero(Way::Mouse);
  ASSERT_TRUE(player->choose("Relics"));
  wait(*player);
  const std::string first = shown(*player, "Name");
  player->bed->hands.moveMouse(placeOf(*player, "Relic2"));
  player->bed->frames(2);
  player->bed->hands.click(placeOf(*player, "Relic3"));
  player->bed->frames(5);
  player->bed->hands.moveMouse({2, 2});
  player->bed->frames(2);
  EXPECT_NE(shown(*player, "Name"), first);
}
