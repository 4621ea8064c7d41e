#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

// The host greets a player who is here for the first time.
class StateLedgerIntro final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
};

}  // namespace N_game
