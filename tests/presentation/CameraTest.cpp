#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "engine/draw/Camera.h"
#include "heroes/HeroEvents.h"
#include "presentation/camera/CameraController.h"

using namespace engine;
using namespace N_game;

namespace {

// A board of 160 x 80 about (0, 40), and a hero to look at.
class BoardCamera : public testing::Test {
 protected:
  explicit BoardCamera(const std::string& controller = R"("debugZoom": 2)") {
    folder.add("scenes/board.json", R"({ "objects": [
      { "name": "Bus", "components": [ { "GameEventDispatcher": {} } ] },
      { "name": "Hero" },
      { "name": "Camera", "position": [0, 40], "components": [
        { "Camera": { "size": 40, "fit": [160, 80] } },
        { "CameraController": {)" + controller +
                                        "}}]}]}");
    bed.emplace(folder.path());
    bed->open("board");
    hero = bed->engine->findRoot("Hero");
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroCreated,
                                   HeroCreatedData{.heroGameObject = hero});
    camera = Camera::main();
  }

  Vec2 lookedAt(int frames = 300) {
    bed->frames(frames);
    return camera->object().worldPosition();
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  SceneObject* hero = nullptr;
  Camera* camera = nullptr;
};

struct LedCamera : BoardCamera {
  LedCamera() : BoardCamera(R"("activeBehavior": {})") {}
};

}  // namespace

TEST_F(LedCamera, RestsWhateverIsWishedFor) {
  hero->setWorldPosition({30, 20, 0});
  CameraController::addZoomModifier("shot", ZoomInfo::CreateHeroZoom(2));
  EXPECT_EQ(lookedAt(), Vec2(0, 40));
  EXPECT_TRUE(CameraController::isCameraAtDefaultZoom(0.01f));
}

TEST_F(BoardCamera, ComesNearForDevelopers) {
  auto* controller = camera->object().get<CameraController>();
  controller->addDebugZoomModifier();
  lookedAt();
  EXPECT_FALSE(CameraController::isCameraAtDefaultZoom(1));
  controller->removeDebugZoomModifier();
  lookedAt();
  EXPECT_TRUE(CameraController::isCameraAtDefaultZoom(0.01f));
}

TEST_F(BoardCamera, StandsStillUntilSomebodyWishesForAZoom) {
  const float size = camera->size();
  hero->setWorldPosition({30, 20, 0});
  EXPECT_EQ(lookedAt(), Vec2(0, 40));
  EXPECT_EQ(camera->size(), size);

  CameraController::addZoomModifier("shot", ZoomInfo::CreateHeroZoom(2));
  const Vec2 near = lookedAt();
  EXPECT_NEAR(near.x, 30, 0.01f);
  EXPECT_NEAR(near.y, 20, 0.01f);
  EXPECT_NEAR(camera->size(), size / 2, 0.01f);
  EXPECT_FALSE(CameraController::isCameraAtDefaultZoom(1));

  CameraController::removeZoomModifier("shot");
  lookedAt();
  EXPECT_TRUE(CameraController::isCameraAtDefaultZoom(0.01f));
}

TEST_F(BoardCamera, NeverShowsWhatLiesBesideTheBoard) {
  CameraController::addZoomModifier("shot", ZoomInfo::CreateHeroZoom(2));
  hero->setWorldPosition({500, -500, 0});
  const Vec2 corner = lookedAt();
  EXPECT_NEAR(corner.x, 40, 0.01f);
  EXPECT_NEAR(corner.y, 20, 0.01f);
}

TEST_F(BoardCamera, TheStrongestWishCountsAndOfEqualOnesTheEarliest) {
  hero->setWorldPosition({20, 40, 0});
  CameraController::addZoomModifier("gone", ZoomInfo::CreatePegZoom(2, 7));
  CameraController::addZoomModifier("hero", ZoomInfo::CreateHeroZoom(2));
  const Vec2 before = lookedAt();
  hero->setWorldPosition({-20, 40, 0});
  EXPECT_EQ(lookedAt(), before) << "where the peg that is gone was looked for";
  CameraController::addZoomModifier("close", ZoomInfo::CreateHeroZoom(3));
  EXPECT_NEAR(lookedAt().x, -20, 0.01f);
}
