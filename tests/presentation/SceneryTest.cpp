// What small things on the stage do by themselves.
#include "app/Settings.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "engine/animation/Animator.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/sound/SoundClip.h"
#include "play/Player.h"

using namespace N_game;

namespace {

class Scenery : public testing::Test {
 protected:
  engine::SceneObject& make(const std::string& name, const std::string& object) {
    folder.add("templates/" + name + ".json", object);
    bed.emplace(folder.path());
    return bed->engine->instantiate(*bed->content.find<engine::Template>(name));
  }
  ~Scenery() override { SimulationTime::reset(); }

  ContentFolder folder;
  std::optional<TestBed> bed;
};

TEST_F(Scenery, WhatLastsForAWhileOfPlayOutlastsAHitStop) {
  make(
      "spark",
      R"({ "components": [{ "DestroyTimer": { "time_before_destroy": 0.1, "use_sim_time": true } }] })");
  SimulationTime::addTimeScaleModifier("stop", 0);
  bed->frames(30);
  EXPECT_FALSE(bed->engine->roots().empty());
  SimulationTime::removeTimeScaleModifier("stop");
  bed->frames(8);
  EXPECT_TRUE(bed->engine->roots().empty());
}

TEST_F(Scenery, WhatIsThrownRisesAndIsGoneWhereNobodySeesIt) {
  engine::Ref<engine::SceneObject> flower = &make("flower", R"({ "components": [
    { "DamageAmountAnimator": { "angleRange": [90, 90], "initialSpeedRange": [20, 20], "gravityAcceleration": -40, "travelDuration": 9 } },
    { "DestroyPastBoundary": { "boundaries": [{ "direction": "Down", "distance": -10 }] } }] })");
  bed->frames(30);
  ASSERT_TRUE(flower);
  EXPECT_NEAR(flower->worldPosition().y, 5, 0.5);
  bed->frames(40);
  EXPECT_TRUE(flower);
  bed->frames(30);
  EXPECT_FALSE(flower);
}

TEST_F(Scenery, TheBoilerSpitsByWeightAndHoldsItsBreathInAPause) {
  folder.add("templates/nut.json", R"({ "name": "Nut" })");
  folder.add("templates/boot.json", R"({ "name": "Boot" })");
  make("boiler", R"({ "components": [{ "CrazySpawner": {
    "objectsToSpawn": ["nut", "boot"], "timerRange": [1, 1],
    "spawnFrequencies": [{ "value": 0, "weight": 3 }, { "value": 1, "weight": 1 }] } }] })");
  const auto count = [&](std::string_view name) {
    return std::ranges::count_if(bed->engine->roots(),
                                 [&](const auto& object) { return object->name() == name; });
  };
  SimulationTime::addTimeScaleModifier("pause", 0);
  bed->frames(600);
  EXPECT_EQ(count("Nut") + count("Boot"), 0);
  SimulationTime::removeTimeScaleModifier("pause");
  bed->frames(60 * 4 + 30);
  EXPECT_EQ(count("Nut"), 3);
  EXPECT_EQ(count("Boot"), 1);
}

TEST_F(Scenery, PegsHaveTheFaceOfTheirLandUntilTheyAreHit) {
  for (const std::string name : {"plain", "hit", "shell"}) {
    folder.add("art/" + name + ".svg",
               R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"/>)");
  }
  const engine::SceneObject& shore = make("shore", R"({ "children": [
    { "components": [{ "SpriteRenderer": { "picture": "plain", "pictures": ["hit"] } }, { "IsCutFromLand": {} }] },
    { "components": [{ "PegsOfLand": { "faces": [{ "plain": "plain", "here": "shell" }] } }] }] })");
  bed->frames(1);
  auto* peg = shore.getInChildren<engine::SpriteRenderer>();
  EXPECT_EQ(peg->picture()->name(), "shell");
  peg->setFrame(1);
  EXPECT_EQ(peg->picture()->name(), "hit");
}

TEST_F(Scenery, ASparrowDoesABitOfEverythingAndAlwaysSitsDownAgain) {
  bed.emplace(CONTENT_FOLDER);
  const auto& sparrow =
      bed->engine->instantiate(*bed->content.find<engine::Template>("theatre/sparrow"));
  const auto& animator = *sparrow.get<engine::Animator>();
  std::map<std::string, int> times;
  std::string before;
  for (int frame = 0; frame < 60 * 120; ++frame) {
    bed->frames();
    if (before == animator.state()) continue;
    before = animator.state();
    ++times[before];
  }
  EXPECT_EQ(times.size(), 4);
  EXPECT_GE(times["sits"], times["pecks"] + times["turns"] + times["hops"]);
}

TEST_F(Scenery, ALineGoesThroughThePointsThatAreLeft) {
  engine::SceneObject& rope = make(
      "rope",
      R"({ "components": [{ "LineRenderer": {} }, { "CurveLineController": { "renderer": "." } }], "children": [
        { "name": "A", "components": [{ "CurveLineControlPoint": {} }] },
        { "name": "B", "position": [0, -4], "components": [{ "CurveLineControlPoint": {} }] },
        { "name": "C", "position": [3, -9], "components": [{ "CurveLineControlPoint": {} }] }] })");
  bed->frames();
  const auto& points = rope.get<engine::LineRenderer>()->points();
  ASSERT_EQ(points.size(), 3u);
  rope.findChild("B")->destroyNow();
  rope.findChild("C")->setPosition({5, -9, 0});
  bed->frames();
  ASSERT_EQ(points.size(), 2u);
  EXPECT_EQ(points.back().x, 5);
}

// On the boards that players see.
class OnStage : public testing::Test {
 protected:
  OnStage() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  int countOf(const std::string& name, const std::string& parent = "") {
    int count = 0;
    for (const engine::Drawable* one : player.bed->engine->findAll<engine::Drawable>()) {
      const engine::SceneObject* above = one->object().parent();
      count += one->object().name() == name && (parent.empty() || above->name() == parent);
    }
    return count;
  }

  Player player{Player::OnBoard{.node = "Meadow", .relics = {E_Relic::MiddleTreasureFocus}}};
};

TEST_F(OnStage, ARelicHangsThereAndTellsWhichPlatformsPay) {
  EXPECT_EQ(countOf("Paper", "Hung"), 1);
  EXPECT_EQ(countOf("Promise"), 2);
}

TEST_F(OnStage, NoSpiderIsSeenOrHeardByThoseWhoRatherWouldNot) {
  const auto hears = [this](const char* name) {  // it moves now and then
    for (int i = 0; i < 30 * 60; ++i) {
      player.bed->frames();
      for (const auto& [voice, playing] : player.bed->sound.playing) {
        if (playing.clip->name() == name) return true;
      }
    }
    return false;
  };
  EXPECT_EQ(countOf("Spider"), 1);
  EXPECT_TRUE(hears("theatre/spider"));
  EXPECT_EQ(countOf("Reel"), 0);
  Settings::singleton()->updateValue(Settings::E_Setting::Arachnophobia, true);
  UIEventDispatcher::fireEvent(E_UIEvent::SettingsMenuCloseRequested);
  player.bed->frames();
  EXPECT_EQ(countOf("Spider"), 0);
  EXPECT_EQ(countOf("Reel"), 1);
  EXPECT_TRUE(hears("theatre/reel"));
  EXPECT_FALSE(hears("theatre/spider"));
}

}  // namespace
