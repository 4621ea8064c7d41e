#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "engine/draw/Camera.h"
#include "hud/map/MapHero.h"
#include "hud/map/UIMapRoom.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// In the first room of a run.
struct MapScreen : testing::Test {
  MapScreen() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  int roomsWith(std::string_view sign) const {
    int count = 0;
    for (const auto* room : player.bed->engine->findAll<UIMapRoom>()) {
      for (const engine::SceneObject* part : room->object().children()) {
        count += part->name() == sign && part->isActive();
      }
    }
    return count;
  }

  Player player{Player::OnBoard{.node = "Meadow"}};
};

}  // namespace

TEST_F(MapScreen, OpensOverABoardThatStandsStillMeanwhile) {
  player.tap(engine::Key::M);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  player.bed->frames(60);
  EXPECT_EQ(roomsWith("Glow"), 3) << "from the first room ways lead left, on and right";

  player.tap(engine::Key::Space);
  EXPECT_TRUE(player.isIn<StatePlaying>()) << "nothing is shot meanwhile";
  player.tap(engine::Key::M);
  player.bed->frames(60);
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0);

  player.tap(engine::Key::M);
  player.bed->frames(60);
  player.tap(engine::Key::Escape);
  player.bed->frames(60);
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0) << "it opens and closes again";
}

TEST_F(MapScreen, FitsAWindowThatIsTurnedMeanwhile) {
  player.tap(engine::Key::M);
  player.bed->frames(60);
  const auto freeAround = [&] {  // beside the rooms, and above them
    engine::Vec2 free(1000);
    for (const auto* room : player.bed->engine->findAll<UIMapRoom>()) {
      const engine::Vec2 place = room->object().worldPosition();
      const engine::Rect view = engine::Camera::showing(room->object())->view();
      free = glm::min(free, view.most - engine::Vec2(std::abs(place.x), place.y));
    }
    return free;
  };
  const float above = freeAround().y;
  player.bed->display.size = {720, 1280};
  player.bed->frames(2);
  EXPECT_GT(freeAround().x, 8);
  EXPECT_NEAR(freeAround().y, above, 0.1f);
  EXPECT_EQ(player.bed->engine->findAll<MapHero>().size(), 1u);
}

TEST_F(MapScreen, StrikesThroughWhatIsWon) {
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StateMap>());
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  player.tap(engine::Key::M);
  player.bed->frames(60);
  EXPECT_EQ(roomsWith("Won"), 1) << "not the one that the hero has just entered";
}
