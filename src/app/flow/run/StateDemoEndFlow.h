#pragma once

#include "app/flow/ApplicationState.h"
#include "app/flow/board/BoardFlow.h"
#include "run/profile/E_Relic.h"
#include "run/profile/E_RunType.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {

// The end of every run, won or lost. Behind the closed curtain its result is kept; the review
// follows. At a show, the player is asked for a name first: otherwise the list of the station would
// show only names of heroes.
class StateDemoEndFlow final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  void endRun();
  void reviewRun();
  void endDailyPuzzle();
  void leaveDailyPuzzle();
  void finalizeRun();
  void askForName();
  E_Relic grantRelic() const;
  void backToTitle();

  bool _victoryEnding = false;
  bool _isAsking = false;
  Countdown _verdict;           // a lost puzzle's, while one reads it on the closed curtain
  PlayerInfoSnapshot _visitor;  // of a show; only the name and the address
  E_Relic _relicUnlocked = E_Relic::INVALID;
  E_RunType _runType = E_RunType::INVALID;
};

}  // namespace N_game
