#include "app/flow/board/StatePlaying.h"
#include "play/Player.h"

using namespace N_game;

// It hangs beside the boards of a weekly challenge, and of no other run.
TEST(WeeklyRule, IsPinnedToTheBoard) {
  for (const E_RunType type : {E_RunType::Normal, E_RunType::WeeklyChallenge}) {
    Player player(Player::OnBoard{.node = "Meadow", .runType = type});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    const auto isBill = [](const engine::SceneObject* root) { return root->name() == "Bill"; };
    EXPECT_EQ(std::ranges::any_of(player.bed->engine->roots(), isBill),
              type == E_RunType::WeeklyChallenge);
  }
}
