#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "TestBed.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/draw/renderer/OffscreenScreen.h"
#include "engine/draw/renderer/Renderer.h"

using namespace engine;

namespace {

struct Piece {
  const char* picture;
  std::vector<Vec2> places;
  Vec2 scale{1};
  bool isMirrored = false;  // on the left
};

// A stage such as the title has: full backdrops, and figures in front.
const Piece stage[] = {
    {"theatre/sky", {{0, 10}}, Vec2(10)},
    {"theatre/stars-a", {{-25, 20}}},
    {"theatre/stars-b", {{26, 18}}},
    {"theatre/moon", {{-29, 13}}},
    {"theatre/cloud", {{30, 6}, {-42, -6}}},
    {"theatre/hills-far", {{0, -13}}},
    {"theatre/hills-near", {{-110, -21.5}, {20, -21.5}}},
    {"theatre/town", {{-120, -32}, {10, -32}}},
    {"theatre/floor", {{0, -38}, {-130, -38}, {130, -38}}},
    {"theatre/curtain", {{-56, 17.5}, {56, 17.5}}, {0.32, 1}, true},
    {"theatre/wall", {{-100, 0}, {100, 0}}, Vec2(10)},
    {"theatre/pillar", {{-68, -32}, {68, -32}, {-68, 18}, {68, 18}}},
    {"theatre/pillar-foot", {{-68, -37.2}, {68, -37.2}}},
    {"theatre/valance", {{-65, 35}, {0, 35}, {65, 35}}},
    {"theatre/crest", {{0, 35.4}}},
    {"theatre/rope", {{-44, 33}, {44, 33}}},
    {"theatre/lantern-glow", {{-44, 9}, {44, 9}}},
    {"theatre/lantern", {{-44, 9}, {44, 9}}},
    {"title/emblem", {{0, 10}}, Vec2(0.74)},
    {"title/ribbon", {{0, -8.4}}, Vec2(0.85)},
    {"ui/shadow", {{-34.5, -30.8}, {-12, -30.8}, {12, -30.8}, {34.5, -30.8}}, Vec2(0.7)},
    {"heroes/warrior/whole", {{-34.5, -23.2}}, Vec2(0.65)},
    {"heroes/rogue/whole", {{-12, -23.2}}, Vec2(0.65)},
    {"heroes/wizard/whole", {{12, -23.2}}, Vec2(0.65)},
    {"heroes/dryad/whole", {{34.5, -23.2}}, Vec2(0.65)},
    {"theatre/footlight-glow", {{-52, -36}, {-26, -36}, {0, -36}, {26, -36}, {52, -36}}},
    {"theatre/footlight", {{-52, -39.5}, {-26, -39.5}, {0, -39.5}, {26, -39.5}, {52, -39.5}}},
    {"ui/button", {{-60, 0}, {-60, -12}, {60, 0}, {60, -12}, {0, 25}}},
};

void buildStage(const Content& content) {
  for (const Piece& piece : stage) {
    for (const Vec2 place : piece.places) {
      SceneObject& object = SceneObject::make(piece.picture);
      object.setPosition(Vec3(place, 0));
      const float side = piece.isMirrored && place.x > 0 ? -1 : 1;
      object.setScale(Vec3(piece.scale * Vec2(side, 1), 1));
      object.add<SpriteRenderer>().setPicture(content.find<Picture>(piece.picture));
    }
  }
}

struct DrawingBed : TestBed {
  explicit DrawingBed(glm::ivec2 pixels) : TestBed(CONTENT_FOLDER), pixels(pixels) {
    display.size = pixels;
    SceneObject::make("Camera").add<Camera>();
  }
  void draw() {
    renderer.draw(*engine, pixels);
    glFinish();
  }

  glm::ivec2 pixels;
  int screen = (useOffscreenScreen(pixels), 0);
  Renderer renderer;
};

// The first picture, with the game's content read and all that it shows turned into pixels.
void firstPicture(benchmark::State& state) {
  for (auto _ : state) {
    DrawingBed bed({state.range(0), state.range(0) * 9 / 16});
    buildStage(bed.content);
    bed.draw();
  }
}
BENCHMARK(firstPicture)->Unit(benchmark::kMillisecond)->UseRealTime()->Arg(1280)->Arg(3840);

void drawStage(benchmark::State& state) {
  DrawingBed bed({1280, 720});
  buildStage(bed.content);
  bed.draw();
  for (auto _ : state) bed.draw();
  if (const char* file = std::getenv("SAVE_PICTURE")) bed.renderer.savePicture(file);
}
BENCHMARK(drawStage)->Unit(benchmark::kMillisecond)->UseRealTime();

// Sorting and batching: sprites of many pictures on a tiny screen, a tenth of which move in depth
// every time.
void drawManySprites(benchmark::State& state) {
  DrawingBed bed({128, 72});
  const auto pictures = bed.content.all<Picture>();
  std::vector<SceneObject*> objects;
  for (int i = 0; i < state.range(0); ++i) {
    SceneObject& object = SceneObject::make("Sprite");
    object.setPosition({bed.random.range(-80.f, 80.f), bed.random.range(-45.f, 45.f), i * 0.01f});
    auto& sprite = object.add<SpriteRenderer>();
    sprite.setPicture(pictures[i % pictures.size()]);
    sprite.setSize(Vec2(1));
    objects.push_back(&object);
  }
  bed.draw();
  for (auto _ : state) {
    for (std::size_t i = 0; i < objects.size(); i += 10) {
      const Vec3 at = objects[i]->position();
      objects[i]->setPosition({at.x, at.y, bed.random.unit() * 50});
    }
    bed.renderer.draw(*bed.engine, bed.pixels);
  }
  state.counters["batches"] = static_cast<double>(bed.renderer.batchCount());
}
BENCHMARK(drawManySprites)->Unit(benchmark::kMillisecond)->UseRealTime()->Arg(5000);

}  // namespace
