#include "app/flow/board/StatePlaying.h"
#include "play/Player.h"
#include "run/dialogs/LastShot.h"

using namespace N_game;

TEST(LastShot, OfALostRunIsForgottenWhenTheNextOneBegins) {
  LastShot::costs = {{"Spikes", 5.0f}};
  Player player{Player::OnBoard{.node = "Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_TRUE(LastShot::costs.empty());
}
