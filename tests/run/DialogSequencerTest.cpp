#include "GameEventDiary.h"
#include "app/flow/board/StateDialogInterlude.h"
#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"

using namespace N_game;
using testing::ElementsAre;

TEST(DialogSequencer, PlaysAgainAfterADemoRestartInMidDialog) {
  Player player(Player::OnBoard{"Practice", "BUTTON"});
  GameEventDiary dialogs(
      {E_GameEvent::EGE_DialogSequenceStarted, E_GameEvent::EGE_DialogSequenceComplete});
  ASSERT_TRUE(player.reaches<StateDialogInterlude>());
  std::vector<std::string> seen;
  ASSERT_TRUE(player.wait([&] { return !(seen = dialogs.take()).empty(); }));

  ApplicationStateMachine::DEMO_triggerDemoRestart();
  ASSERT_TRUE(player.reaches<StateTitle>());  // and the button is not handed out on the way
  EXPECT_THAT(dialogs.take(), ElementsAre("DialogSequenceComplete"));

  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_DialogSequenceStartRequested,
      DialogSequenceStartRequestedData{DialogSequenceDatabase::getDialogSequenceById("PROPS")});
  EXPECT_THAT(dialogs.take(), ElementsAre("DialogSequenceStarted"));
}
