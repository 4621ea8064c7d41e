#include "TestBed.h"
#include "engine/draw/ParticleEmitter.h"

using namespace engine;

TEST(ParticleEmitter, PlaysUntilItsStreamHasEndedAndTheLastOneIsGone) {
  ContentFolder folder;
  folder.add("art/dot.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"/>)");
  folder.add("scenes/one.json", R"({ "objects": [ { "name": "Dust", "components": [
    { "ParticleEmitter": { "pictures": ["dot"], "rate": 60, "duration": 0.2, "life": [0.3, 0.3] } }
  ] } ] })");
  TestBed bed(folder.path());
  bed.open("one");
  SceneObject& dust = *bed.engine->findRoot("Dust");
  ParticleEmitter& emitter = *dust.get<ParticleEmitter>();
  bed.frames(25);
  EXPECT_TRUE(emitter.isPlaying());
  bed.frames(10);
  EXPECT_FALSE(emitter.isPlaying());

  emitter.play();
  bed.frames(5);
  dust.setActive(false);
  EXPECT_FALSE(emitter.isPlaying());
}

TEST(ParticleEmitter, AnEffectEndsWithTheLastOfAllItsParts) {
  ContentFolder folder;
  folder.add("art/dot.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"/>)");
  folder.add("scenes/one.json", R"({ "objects": [ { "name": "Storm",
    "components": [ { "ParticleEmitter": {
      "pictures": ["dot"], "rate": 60, "life": [0.1, 0.1], "destroysWhenDone": true } } ],
    "children": [ { "name": "Smoke", "components": [ { "ParticleEmitter": {
      "pictures": ["dot"], "rate": 60, "life": [0.5, 0.5] } } ] } ] } ] })");
  TestBed bed(folder.path());
  bed.open("one");
  const Ref<SceneObject> storm = bed.engine->findRoot("Storm");
  bed.frames(90);
  ASSERT_TRUE(storm);
  storm->get<ParticleEmitter>()->stop();
  bed.frames(20);
  EXPECT_TRUE(storm);  // the smoke still rises
  bed.frames(15);
  EXPECT_FALSE(storm);
}

TEST(ParticleEmitter, ThrowsNoMoreThanMayFlyAtATime) {
  ContentFolder folder;
  folder.add("art/dot.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"/>)");
  folder.add("scenes/one.json", R"({ "objects": [ { "name": "Chips", "components": [
    { "ParticleEmitter": { "pictures": ["dot"], "burst": 3, "most": 3, "life": [0.3, 0.3] } }
  ] } ] })");
  TestBed bed(folder.path());
  bed.open("one");
  ParticleEmitter& emitter = *bed.engine->findRoot("Chips")->get<ParticleEmitter>();
  bed.frames(12);
  emitter.play();  // all three still fly
  bed.frames(10);
  EXPECT_FALSE(emitter.isPlaying());
  emitter.play();
  EXPECT_TRUE(emitter.isPlaying());
}
