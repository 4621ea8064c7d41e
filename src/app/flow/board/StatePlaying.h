#pragma once

#include "app/flow/board/BoardFlow.h"

namespace N_game {

// One round: the player aims and launches the hero, and it bounces until it falls.
class StatePlaying final : public ApplicationState {
 public:
  // Called for each new board. The rounds of one board share the flags below.
  void forgetBoard();

 protected:
  void start() override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  static constexpr float deadAtZeroTime = 1.2f;  // seconds

  void completeRound();
  void hitZeroHealth();

  bool _isReadyingNextRound = false;  // spikes or the cushion end the shot
  bool _hitZeroWhileReadyingNextRound = false;
  bool _alreadyHitZeroHealthThisTurn = false;
  bool _isReadyForFinale = false;
  Countdown _death;
};

}  // namespace N_game
