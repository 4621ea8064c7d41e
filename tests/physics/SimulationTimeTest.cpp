#include "TestBed.h"
#include "physics/world/SimulationTime.h"

using N_game::SimulationTime;

TEST(SimulationTime, WhatMovesWithThePlayStandsStillBehindAPause) {
  ContentFolder folder;
  folder
      .add("definitions/clips.json", R"({ "glide": { "AnimationClip": { "length": 1,
        "tracks": [{ "property": "position.x", "keys": [[0, 0], [1, 60]] }] } } })")
      .add("scenes/one.json", R"({ "objects": [{ "name": "Mover", "components": [
        { "AnimationPlayer": { "clips": ["glide"], "playsOnStart": true } },
        { "MovesWithPlay": { "animation": "." } }] }] })");
  SimulationTime::reset();
  TestBed bed(folder.path());
  bed.open("one");
  const auto wayIn = [&](int frames) {
    const float from = bed.engine->findRoot("Mover")->position().x;
    bed.frames(frames);
    return bed.engine->findRoot("Mover")->position().x - from;
  };
  bed.frames();
  EXPECT_NEAR(wayIn(10), 10, 1e-3);
  SimulationTime::addTimeScaleModifier("pause", 0);
  EXPECT_EQ(wayIn(10), 0);
  SimulationTime::addTimeScaleModifier("pause", 0.5f);
  EXPECT_NEAR(wayIn(10), 5, 1e-3);
  SimulationTime::reset();
}

TEST(SimulationTime, TheSlowestModifierCountsUnlessThePlayerFastForwards) {
  SimulationTime::reset();
  EXPECT_FLOAT_EQ(SimulationTime::getDeltaSimulationTime(0.5f), 0.5f);
  SimulationTime::addTimeScaleModifier("slow", 0.5f);
  SimulationTime::addTimeScaleModifier("slower", 0.2f);
  SimulationTime::addTimeScaleModifier("slow", 3);
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 0.2f);
  SimulationTime::removeTimeScaleModifier("slower");
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 3);

  SimulationTime::addTimeScaleModifier("death", 0);
  SimulationTime::setSuperModifier(2);
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 2);
  EXPECT_FLOAT_EQ(SimulationTime::getDeltaSimulationTimeIgnoringFastForward(0.1f), 0.1f);
  SimulationTime::reset();
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 2);
  SimulationTime::removeSuperModifier();
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 1);
}
