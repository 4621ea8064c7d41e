#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "play/Player.h"
#include "run/dialogs/LastShot.h"

using namespace N_game;

TEST(LastShot, OfALostRunIsForgottenWhenTheNextOneBegins) {
  LastShot::costs = {{"Spikes", 5.0f}};
  Player player{Player::OnBoard{.node = "Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_TRUE(LastShot::costs.empty());
}

TEST(LastShot, TellsTheLastHitWholeHoweverLittleWasLeft) {
  Player player{Player::OnBoard{.node = "Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  BoardActor& hero = *ObjectMan::getHeroActor();
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, 1 - hero.health());
  LastShot::costs.clear();
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, -15);
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, -4);  // it has none left to lose
  EXPECT_EQ(LastShot::costs, (std::map<std::string, float>{{"Yourself", 15.0f}}));
}

TEST(LastShot, AddsUpWhatBearsOneName) {
  LastShot::costs = {{"Doll", 2}, {"DollInDoll", 3}, {"Spikes", 4}, {"Nameless", 1}};
  const auto nameOf = [](const std::string& cause) -> std::string {
    return cause.starts_with("Doll") ? "Nesting Doll" : cause == "Nameless" ? "" : cause;
  };
  const std::map<std::string, float> sums = {{"Nesting Doll", 5.0f}, {"Spikes", 4.0f}};
  EXPECT_EQ(LastShot::costsByName(nameOf), sums);
  LastShot::costs.clear();
}
