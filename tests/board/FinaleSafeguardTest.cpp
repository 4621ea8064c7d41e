#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/ReceiveGameEvent.h"
#include "app/flow/board/StatePlaying.h"
#include "board/events/StageEvents.h"
#include "board/pegs/PegDefinition.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "run/map/MapState.h"
#include "run/profile/RunDetails.h"

using namespace N_game;

namespace {

class FinaleSafeguard : public testing::Test {
 protected:
  FinaleSafeguard() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    // Or else they would be gone anyway.
    for (auto* way : engine::current().findAll<ReceiveGameEvent>()) way->setEnabled(false);
  }

  static void goToLastRoomOfPuzzle() {
    Profile& profile = *Profile::singleton();
    profile.startNewRun(RunDetails::createDailyPuzzleRunDetails());
    while (!profile.mapState()->currentRoom()->isWorldEndRoom) {
      int exit = 0;
      while (!profile.mapState()->currentRoom()->hasExit(static_cast<MapRoom::E_Exit>(exit))) {
        ASSERT_LT(++exit, 3);
      }
      profile.finishLevel(static_cast<MapRoom::E_Exit>(exit));
    }
  }

  static bool holdsBumpersUp() {
    const PegState& bumper = *ObjectMan::getRandomPeg(bumperKind())->peg();
    return bumper.boardActor()->physics()->isEnabled();
  }

  // Whether one can still bump into a bumper long after the board was won.
  bool holdsUpAfterFinale(bool isLaunched) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinaleStarted, FinaleStartedData{});
    if (isLaunched) GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
    player.bed->frames(60);
    EXPECT_TRUE(holdsBumpersUp()) << "not at once";
    player.bed->frames(8 * 60);
    return holdsBumpersUp();
  }

  static const PegDefinition* bumperKind() {
    return engine::current().content().find<PegDefinition>("Bumper");
  }

  Player player{Player::OnBoard{"Meadow"}};
};

}  // namespace

TEST_F(FinaleSafeguard, LetsTheHeroFallAtTheEndOfAPuzzle) {
  goToLastRoomOfPuzzle();
  EXPECT_TRUE(holdsUpAfterFinale(false)) << "nobody is in the air";
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  EXPECT_FALSE(holdsUpAfterFinale(true));
}

TEST_F(FinaleSafeguard, LeavesOtherBoardsAlone) { EXPECT_TRUE(holdsUpAfterFinale(true)); }
