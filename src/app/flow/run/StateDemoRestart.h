#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

class StateGameBoard;

// Leaves the board in the middle and goes back to the title.
class StateDemoRestart final : public ApplicationState {
 public:
  explicit StateDemoRestart(const StateGameBoard& board) : _board(board) {}

 protected:
  void onEnter(const EventArgs& args) override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
  void onExit() override;

 private:
  void goToTitle();

  const StateGameBoard& _board;
};

}  // namespace N_game
