#pragma once

#include "app/flow/board/BoardFlow.h"
#include "app/flow/board/StatePresentPegTally.h"
#include "app/flow/board/StateTimedAction.h"
#include "run/map/MapRoom.h"

namespace N_game {

// The player leaves a won board by shooting the hero into one of its exits.
class StatePresentExits final : public ApplicationState {
 public:
  StatePresentExits();

 protected:
  void onEnter(const EventArgs& args) override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  static constexpr float deadAtZeroTime = 1;  // seconds

  void beginExitShot();
  void leaveBy(MapRoom::E_Exit exit);

  Countdown _death;
};

class StatePresentExitsMonsterRoundEndBuffEffects final : public StateRoundEndBuffEffects {
 protected:
  void onEnter(const EventArgs& args) override;
  void onCompletion() override;

 private:
  MapRoom::E_Exit _selectedExit = MapRoom::E_Exit::INVALID;
};

class StatePresentExitsPegTally final : public StatePresentPegTally {
 protected:
  void onEnter(const EventArgs& args) override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  void startTransition();
  void finishBoard();

  MapRoom::E_Exit _selectedExit = MapRoom::E_Exit::INVALID;
  bool _awaitingGamePresentation = false;
  bool _tallyComplete = false;
};

}  // namespace N_game
