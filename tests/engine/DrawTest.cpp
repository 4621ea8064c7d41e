#include "TestBed.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DebugLines.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/PostProcessing.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Atlas.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/draw/renderer/OffscreenScreen.h"
#include "engine/draw/renderer/Renderer.h"

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

MATCHER_P(Near, most, "") { return std::abs(std::get<0>(arg) - std::get<1>(arg)) <= most; }

std::string square(int side, const std::string& inside) {
  const std::string s = std::to_string(side);
  return "<svg xmlns='http://www.w3.org/2000/svg' width=\"" + s + "\" height=\"" + s + "\">" +
         inside + "</svg>";
}

// A screen of four pixels a world unit, and squares of 4 units to put on it.
class Draw : public testing::Test {
 protected:
  Draw() {
    const auto flat = [](const std::string& color) {
      return square(40, "<rect width='40' height='40' fill='" + color + "'/>");
    };
    folder.add("art/white.svg", flat("#fff"))
        .add("art/red.svg", flat("#f00"))
        .add("art/green.svg", flat("#0f0"))
        .add("art/framed.svg", square(40,
                                      "<rect width='40' height='40' fill='#f00'/>"
                                      "<rect x='10' y='10' width='20' height='20' fill='#00f'/>"))
        .add("art/broken.svg", square(40, "<rect"))
        .add("definitions/drawing.json",
             R"({ "Drawing": { "DrawingDefinition": { "sortingLayers": ["back", "default"] } } })");
    bed.emplace(folder.path());
  }

  void show(glm::ivec2 pixels, Renderer::Quality quality = Renderer::Quality::Whole) {
    bed->display.size = pixels;
    useOffscreenScreen(pixels);
    if (!renderer) renderer.emplace();
    bed->frames();
    renderer->draw(*bed->engine, pixels, quality);
  }

  SpriteRenderer& put(const std::string& picture, Vec3 position = Vec3(0)) {
    SceneObject& object = SceneObject::make(picture);
    object.setPosition(position);
    auto& sprite = object.add<SpriteRenderer>();
    sprite.setPicture(bed->content.find<Picture>(picture));
    return sprite;
  }

  // Each as high as a screen of 720 pixels, and of a colour of its own.
  static constexpr int largeOnes = 40;
  static std::string colorOfLarge(int i) {
    char color[8];
    std::snprintf(color, sizeof(color), "#%02x00ff", i);
    return color;
  }
  void makeLargePictures() {
    for (int i = 0; i < largeOnes; ++i) {
      folder.add("art/large" + std::to_string(i) + ".svg",
                 square(900, "<rect width='900' height='900' fill='" + colorOfLarge(i) + "'/>"));
    }
    bed.reset();
    bed.emplace(folder.path());
  }

  // "#rrggbb" at a place in the world.
  std::string colorAt(Vec2 world) const {
    const glm::ivec2 at(Camera::main()->toPixels(Vec3(world, 0)));
    const std::vector<std::uint8_t> rgba = renderer->readPixels();
    const std::uint8_t* pixel = &rgba.at((at.y * renderer->pixels().x + at.x) * 4);
    char text[8];
    std::snprintf(text, sizeof(text), "#%02x%02x%02x", pixel[0], pixel[1], pixel[2]);
    return text;
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  std::optional<Renderer> renderer;
};

}  // namespace

TEST_F(Draw, SortsByLayerThenOrderThenDepthThenAge) {
  SceneObject::make("Camera").add<Camera>();
  SpriteRenderer& red = put("red");
  SpriteRenderer& green = put("green");
  const auto top = [&] {
    show({360, 360});
    return colorAt({0, 0});
  };
  EXPECT_EQ(top(), "#00ff00");
  red.object().setPosition({0, 0, 1});
  EXPECT_EQ(top(), "#ff0000");
  green.setOrder(1);
  EXPECT_EQ(top(), "#00ff00");
  green.setSortingLayer("unknown");
  EXPECT_EQ(top(), "#00ff00");
  green.setSortingLayer("back");
  EXPECT_EQ(top(), "#ff0000");
  red.object().setActive(false);
  EXPECT_EQ(top(), "#00ff00");
  red.object().setActive(true);
  red.object().setLayer("hidden");
  EXPECT_EQ(top(), "#00ff00");
}

TEST_F(Draw, TintsAndBlends) {
  SceneObject::make("Camera").add<Camera>();
  put("red");
  put("white").setColor({0, 1, 1, 0.4f});
  show({360, 360});
  EXPECT_EQ(colorAt({0, 0}), "#996666");
  EXPECT_EQ(colorAt({3, 0}), "#000000");
}

TEST_F(Draw, LightIsAddedToWhatLiesBehindIt) {
  SceneObject::make("Camera").add<Camera>();
  put("red");
  SpriteRenderer& lamp = put("white");
  lamp.setColor({0.4f, 0.4f, 0, 0.5f});
  lamp.setShines(true);
  put("green", {0, 10, 0});
  show({360, 360});
  EXPECT_EQ(colorAt({0, 0}), "#ff3300");
  EXPECT_EQ(colorAt({0, 10}), "#00ff00") << "its neighbours cover what is behind them";
}

TEST_F(Draw, AFinishReplacesColorsAndTakesThemAway) {
  SceneObject::make("Camera").add<Camera>();
  SpriteRenderer& leaf = put("green");
  put("red", {10, 0, 0});
  leaf.setReplaceColor({0, 0, 1, 1});
  leaf.setReplacePercent(0.6f);
  show({360, 360});
  EXPECT_EQ(colorAt({0, 0}), "#006699");
  leaf.setReplacePercent(0);
  leaf.setDesaturation(1);
  show({360, 360});
  EXPECT_EQ(colorAt({0, 0}), "#969696");
  EXPECT_EQ(colorAt({10, 0}), "#ff0000") << "its neighbours are as they were";
}

TEST_F(Draw, ABorderKeepsItsWidthWhenThePictureIsStretched) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "Camera", "components": [ { "Camera": {} } ] },
    { "name": "Panel", "components": [
      { "SpriteRenderer": { "picture": "framed", "size": [40, 20], "border": 1 } } ] } ] })");
  bed->open("one");
  show({360, 360});
  for (const Vec2 inBorder : {Vec2(-19.5, 0), Vec2(19.5, 9.5), Vec2(0, -9.5)}) {
    EXPECT_EQ(colorAt(inBorder), "#ff0000") << inBorder.x << " " << inBorder.y;
  }
  for (const Vec2 inside : {Vec2(-15, 7), Vec2(0, 0), Vec2(15, -7)}) {
    EXPECT_EQ(colorAt(inside), "#0000ff") << inside.x << " " << inside.y;
  }
}

TEST_F(Draw, ABorderStaysSharpWhereThePictureIsSqueezed) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "Camera", "components": [ { "Camera": {} } ] },
    { "name": "Panel", "components": [
      { "SpriteRenderer": { "picture": "framed", "size": [4, 2.2], "border": 1 } } ] } ] })");
  bed->open("one");
  show({720, 720});
  EXPECT_EQ(colorAt({-1.2, 0}), "#ff0000");
  EXPECT_EQ(colorAt({-0.8, 0}), "#0000ff");
}

TEST_F(Draw, AFittedRectangleIsSeenWholeInEveryWindow) {
  folder.add("scenes/one.json", R"({ "objects": [ { "name": "Camera", "position": [100, 0],
    "components": [ { "Camera": { "size": 10, "fit": [40, 40] } } ] } ] })");
  bed->open("one");
  put("green", {82, 18, 0});
  put("red", {118, -18, 0});
  for (const glm::ivec2 window : {glm::ivec2(200, 400), {400, 200}, {300, 300}}) {
    show(window);
    EXPECT_EQ(colorAt({81, 19}), "#00ff00") << window.x;
    EXPECT_EQ(colorAt({119, -19}), "#ff0000") << window.x;
    const Vec3 world = Camera::main()->toWorld(Camera::main()->toPixels({90, 7, 0}));
    EXPECT_NEAR(glm::distance(world, Vec3(90, 7, 0)), 0, 1e-3);
  }
}

TEST_F(Draw, ABrokenPictureIsNamedOnceAndSeen) {
  SceneObject::make("Camera").add<Camera>();
  put("broken");
  put("green", {10, 0, 0});
  show({360, 360});
  show({360, 360});
  EXPECT_THAT(bed->messages, ElementsAre(HasSubstr("\"broken\"")));
  EXPECT_NE(colorAt({0, 0}), "#000000");
  EXPECT_EQ(colorAt({10, 0}), "#00ff00");
}

TEST_F(Draw, ANearCameraSeesSmallPicturesFinelyAfterAWhile) {
  SceneObject::make("Camera").add<Camera>();
  put("framed").object().setAngle(17);
  for (int i = 0; i < 4; ++i) show({360, 360});  // then the atlas has its usual size
  Camera::main()->setZoom(2.5f);
  show({360, 360}, Renderer::Quality::Play);
  const std::vector<std::uint8_t> coarse = renderer->readPixels();
  EXPECT_EQ(colorAt({0, 0}), "#0000ff");
  for (int i = 0; i < 6000 && renderer->readPixels() == coarse; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    show({360, 360}, Renderer::Quality::Play);
  }
  const std::vector<std::uint8_t> fine = renderer->readPixels();
  EXPECT_NE(fine, coarse);
  show({360, 360});
  EXPECT_EQ(fine, renderer->readPixels()) << "there is nothing finer";
}

// They are larger than the atlas together.
TEST_F(Draw, PicturesOutOfSightMakeWay) {
  makeLargePictures();
  SceneObject::make("Camera").add<Camera>();
  for (const auto quality : {Renderer::Quality::Whole, Renderer::Quality::Play}) {
    for (int i = 0; i < largeOnes; ++i) {
      SpriteRenderer& large = put("large" + std::to_string(i));
      show({720, 720}, quality);
      ASSERT_EQ(colorAt({0, 0}), colorOfLarge(i));
      large.object().destroy();
    }
  }
}

TEST_F(Draw, TheAtlasGrowsForWhatIsSeenAtOnce) {
  makeLargePictures();
  SceneObject::make("Camera").add<Camera>();
  const auto placeOf = [](int i) { return Vec3(i % 3 * 20 - 20, i / 3 * 20 - 20, 0); };
  for (int i = 0; i < 9; ++i) {
    put("large" + std::to_string(i), placeOf(i)).object().setScale(Vec3(0.2f));
  }
  show({720, 720});
  for (int i = 0; i < 9; ++i) EXPECT_EQ(colorAt(Vec2(placeOf(i))), colorOfLarge(i));
}

TEST_F(Draw, TheAtlasStaysSmallWhileOneThingFollowsAnother) {
  useOffscreenScreen({360, 360});
  Atlas atlas;
  atlas.begin(4096);
  const int height = atlas.height();
  const AtlasBitmap bitmap(900, 900, std::vector<std::uint8_t>(900 * 900 * 4).data());
  std::vector<std::shared_ptr<AtlasPiece>> pieces;  // pictures hold theirs for ever
  for (int i = 0; i < 50; ++i) {
    atlas.beginFrame(Atlas::Pace::Steady);
    pieces.push_back(atlas.reserve(bitmap));
    ASSERT_TRUE(pieces.back());
  }
  EXPECT_EQ(atlas.height(), height);
}

TEST_F(Draw, PixelsStayNowhereButInTheAtlas) {
  makeLargePictures();
  SceneObject::make("Camera").add<Camera>();
  put("large7");
  show({720, 720});
  ASSERT_EQ(colorAt({0, 0}), colorOfLarge(7));
  EXPECT_LT(bed->content.find<Picture>("large7")->bytesKept(), 4096u);
}

TEST_F(Draw, ThousandsOfSpritesTakeFewBatches) {
  SceneObject::make("Camera").add<Camera>();
  for (int i = 0; i < 2000; ++i) put(i % 2 ? "red" : "framed", {i % 50 - 25, i / 50 - 20, 0});
  show({360, 360});
  EXPECT_LE(renderer->batchCount(), 2u);
}

TEST_F(Draw, LargePicturesLookTheSameInPartsAndInOnePiece) {
  folder.add("art/hill.svg",
             square(600,
                    "<rect x='70' y='130' width='500' height='430' rx='120' fill='#00f'/>"
                    "<rect width='600' height='150' fill='#f00' opacity='0.5'/>"));
  bed.reset();
  bed.emplace(folder.path());
  SceneObject::make("Camera").add<Camera>();
  put("green").object().setScale(Vec3(20));
  SpriteRenderer& hill = put("hill", {3, -2, 0});
  for (const bool isFlipped : {false, true}) {
    hill.setFlipX(isFlipped);
    hill.object().setAngle(0);
    show({360, 360});
    const std::vector<std::uint8_t> inParts = renderer->readPixels();
    const std::size_t batches = renderer->batchCount();
    hill.object().setAngle(0.001f);  // what leans isn't cut
    show({360, 360});
    EXPECT_LT(renderer->batchCount(), batches);
    EXPECT_THAT(renderer->readPixels(), testing::Pointwise(Near(3), inParts));
  }
}

TEST_F(Draw, ALineKeepsItsWidthAroundCorners) {
  SceneObject::make("Camera").add<Camera>();
  auto& line = SceneObject::make("Line").add<LineRenderer>();
  line.setPoints({{-20, 0, 0}, {0, 0, 0}, {0, 20, 0}});
  line.setWidth(4);
  line.setColor({1, 0, 0, 0.6f});
  show({360, 360});
  for (const Vec2 on : {Vec2(-19, 1), Vec2(-10, -1.2), Vec2(1.2, -1.2), Vec2(1.2, 19)}) {
    EXPECT_EQ(colorAt(on), "#990000") << on.x << " " << on.y;
  }
  for (const Vec2 beside : {Vec2(-10, 3), Vec2(3, -3), Vec2(-3, 10)}) {
    EXPECT_EQ(colorAt(beside), "#000000") << beside.x << " " << beside.y;
  }
}

TEST_F(Draw, AThinLineHasNoStepsAndNoSeams) {
  SceneObject::make("Camera").add<Camera>();
  auto& line = SceneObject::make("Line").add<LineRenderer>();
  line.setPoints({{-30, -4, 0}, {0, 0, 0}, {30, 4, 0}});
  line.setWidth(0.5f);
  line.setColor({1, 0, 0, 0.6f});
  constexpr int side = 360;
  show({side, side});
  const std::vector<std::uint8_t> rgba = renderer->readPixels();
  const float pixels = 2 * glm::length(Vec2(30, 4)) / 30;  // of a column that the line covers
  for (int x = 70; x < 290; ++x) {
    int red = 0;
    for (int y = 0; y < side; ++y) red += rgba[(y * side + x) * 4];
    EXPECT_NEAR(red, pixels * 0.6f * 255, 8) << "in column " << x;
  }
}

TEST_F(Draw, ALineCanBeDrawnInPart) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "Camera", "components": [ { "Camera": {} } ] },
    { "name": "Line", "components": [ { "LineRenderer": {
      "points": [[-20, 0], [0, 0], [0, 20]], "width": 4, "color": "#ff0000", "part": 0.75 } } ] } ] })");
  bed->open("one");
  show({360, 360});
  EXPECT_EQ(colorAt({-10, 0}), "#ff0000");
  EXPECT_EQ(colorAt({0, 8}), "#ff0000");
  EXPECT_EQ(colorAt({0, 12}), "#000000");
}

TEST_F(Draw, ARimSurroundsAllThatIsBelowIt) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "Camera", "components": [ { "Camera": {} } ] },
    { "name": "Figure", "components": [ { "Rim": { "width": 2, "color": "#00ff00", "order": -1 } } ],
      "children": [
        { "name": "Body", "components": [ { "SpriteRenderer": { "picture": "red" } } ] },
        { "name": "Arm", "position": [3, 0], "components": [ { "SpriteRenderer": { "picture": "red" } } ] }
      ] } ] })");
  bed->open("one");
  show({360, 360});
  for (const Vec2 on : {Vec2(0, 0), Vec2(4.5, 1.5)}) EXPECT_EQ(colorAt(on), "#ff0000") << on.x;
  for (const Vec2 around : {Vec2(-3.5, 0), Vec2(0, 3.5), Vec2(6.5, 0), Vec2(3, -3.5)}) {
    EXPECT_EQ(colorAt(around), "#00ff00") << around.x << " " << around.y;
  }
  EXPECT_EQ(colorAt({8, 0}), "#000000");
}

TEST_F(Draw, ARibbonFollowsWhatFliesAndNotWhatIsPutSomewhere) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "Camera", "components": [ { "Camera": {} } ] },
    { "name": "Ball", "components": [ { "Ribbon": { "width": 4, "color": "#ff0000" } } ] } ] })");
  bed->open("one");
  SceneObject& ball = *bed->engine->findRoot("Ball");
  for (float x = 0; x <= 20; x += 4) {
    ball.setPosition({x, 0, 0});
    show({360, 360});
  }
  EXPECT_EQ(colorAt({18, 0}), "#ff0000");
  EXPECT_EQ(colorAt({2, 1.5}), "#000000") << "it is thin at its end";
  ball.setPosition({-20, 0, 0});
  show({360, 360});
  EXPECT_EQ(colorAt({0, 0}), "#000000");
  for (const Vec3 place :
       {Vec3(-16, 0, 0), Vec3(-12, 0, 0), Vec3(-16, 0.8f, 0), Vec3(-20, 1.6f, 0)}) {
    ball.setPosition(place);
    show({360, 360});
  }
  EXPECT_EQ(colorAt({-18, 1.2f}), "#ff0000");
  EXPECT_EQ(colorAt({-10, 0}), "#000000") << "it has no spike where it turns back";
}

TEST_F(Draw, ARibbonIsWholeWhereWhatFliesStoodStillAndTurned) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "Camera", "components": [ { "Camera": {} } ] },
    { "name": "Ball", "components": [ { "Ribbon": { "width": 4, "color": "#ff0000" } } ] } ] })");
  bed->open("one");
  SceneObject& ball = *bed->engine->findRoot("Ball");
  for (const Vec2 place : {Vec2(4, 0), Vec2(8, 0), Vec2(8, 0), Vec2(8, 0), Vec2(8, 4)}) {
    ball.setPosition(Vec3(place, 0));
    show({360, 360});
  }
  for (const Vec2 place : {Vec2(8.7f, 0.4f), Vec2(8.5f, -0.5f), Vec2(7.3f, 0.4f)}) {
    EXPECT_EQ(colorAt(place), "#ff0000") << place.x << ' ' << place.y;
  }
}

TEST_F(Draw, ADebugLineLastsOneFrame) {
  SceneObject::make("Camera").add<Camera>();
  show({360, 360});
  debugLine({-10, 0, 0}, {10, 0, 0}, {0, 1, 0, 1});
  renderer->draw(*bed->engine, {360, 360});
  EXPECT_NE(colorAt({0, 0}), "#000000");
  show({360, 360});
  EXPECT_EQ(colorAt({0, 0}), "#000000");
}

TEST_F(Draw, ACamerasWholePictureCanBeChangedButNotWhatOthersAdd) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "First", "components": [{ "Camera": {} }, { "PostProcessing": {} }] },
    { "name": "Second", "components": [
      { "Camera": { "layers": ["over"], "order": 1, "isMain": false } }] }] })");
  bed->open("one");
  PostProcessingProfile& look = bed->engine->findRoot("First")->get<PostProcessing>()->profile;
  put("red");
  put("red", {-40, 40, 0});
  put("green", {20, 0, 0}).object().setLayer("over");
  look.colorGrading = {.isEnabled = true, .saturation = 0};
  show({360, 360});
  EXPECT_EQ(colorAt({0, 0}), "#4c4c4c");
  EXPECT_EQ(colorAt({20, 0}), "#00ff00");

  look = {.vignette = {true, 1}};
  show({360, 360});
  EXPECT_EQ(colorAt({0, 0}), "#ff0000") << "the middle is as it was";
  EXPECT_LT(colorAt({-40, 40}), "#40") << "the corners are dark";

  look = {.bloom = {true, 1}};
  show({360, 360});
  EXPECT_NE(colorAt({3, 0}), "#000000") << "what is bright shines on what lies beside it";
  EXPECT_EQ(colorAt({20, 20}), "#000000");
}
