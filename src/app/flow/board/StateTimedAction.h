#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

// Starts something and goes on after a fixed time.
class StateTimedAction : public ApplicationState {
 protected:
  explicit StateTimedAction(float desiredDuration) : _desiredDuration(desiredDuration) {}

  virtual void onStart() = 0;
  virtual void onCompletion() = 0;

  void onEnter(const EventArgs& args) override;
  void start() final { onStart(); }
  void update() final;

 private:
  float _desiredDuration;  // seconds of frame time
  float _timer = 0;
  bool _isCompleted = false;
};

// The end of a round's effects on monsters, shown for the time that the game definition gives.
class StateRoundEndBuffEffects : public StateTimedAction {
 protected:
  StateRoundEndBuffEffects();
  void onStart() final;
};

}  // namespace N_game
