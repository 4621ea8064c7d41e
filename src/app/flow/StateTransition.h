#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

// Where to go once the curtain is closed.
struct TransitionInfo {
  StateKey destination;
  EventArgs::Kept destinationArgs;
  std::function<void()> cleanUp;
  bool showTitle = false;
};

// Closes the curtain before the scene changes.
class StateTransition final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  std::optional<TransitionInfo> _info;
};

}  // namespace N_game
