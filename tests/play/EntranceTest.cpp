#include "play/BossBoard.h"
#include "run/map/NodeDefinition.h"

using namespace N_game;

namespace {

struct Hall {
  const char* board;
  const char* room;
  const char* entrance;
};

// Who comes onto these boards stands before them at first, larger than the stage.
struct Entrance : BossBoard, testing::WithParamInterface<Hall> {
  Entrance() : BossBoard(GetParam().board, GetParam().room) {}
  bool isBoardHidden() const {
    engine::SceneObject& board = *player.bed->engine->findRoot("Board");
    return board.findChild(GetParam().entrance)->findPath("Way/Dark")->isActiveInScene();
  }
};

}  // namespace

TEST_P(Entrance, IsOverOnASavedBoard) {
  EXPECT_TRUE(isBoardHidden());
  saveAndLoad();
  EXPECT_FALSE(isBoardHidden());
}
INSTANTIATE_TEST_SUITE_P(OfElitesAndBosses, Entrance,
                         testing::Values(Hall{"board_elite_parade", "EliteParade", "Pose"},
                                         Hall{"board_boss_ballroom", "Ballroom", "CloseUp"}));
