#pragma once

#include "app/flow/board/StatePresentPegTally.h"
#include "app/flow/board/StateTimedAction.h"

namespace N_game {

// The board is won: the hero lands on the finale platform, and a chest may be opened.
class StateFinale final : public ApplicationState {
 public:
  StateFinale();

 protected:
  void start() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  void land();

  bool _chestRetrieved = false;
  bool _needsRestart = false;
};

class StatePresentFinaleMonsterRoundEndBuffEffects final : public StateRoundEndBuffEffects {
 protected:
  void onEnter(const EventArgs& args) override;
  void onCompletion() override;

 private:
  bool _chestReceived = false;
};

class StatePresentFinalePegTally final : public StatePresentPegTally {
 protected:
  void onEnter(const EventArgs& args) override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  void leave();

  bool _chestReceived = false;
  bool _challengePresenting = false;
  bool _tallyComplete = false;
};

class StatePresentLootChest final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  void finishDailyPuzzle();
};

class StatePresentScoreCard final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
};

}  // namespace N_game
