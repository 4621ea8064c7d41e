#include "app/flow/board/StatePlaying.h"
#include "hud/runmenus/UIMapRoom.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// In the first room of a run.
struct MapScreen : testing::Test {
  MapScreen() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  // Rooms whose glow says that the next door may lead there
  int roomsWithinReach() const {
    int count = 0;
    for (const auto* room : player.bed->engine->findAll<UIMapRoom>()) {
      for (const engine::SceneObject* part : room->object().children()) {
        count += part->name() == "Glow" && part->isActive();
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
  EXPECT_EQ(roomsWithinReach(), 3) << "from the first room ways lead left, on and right";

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
