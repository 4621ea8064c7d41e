#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_game {

// Takes the pegs that a round has defeated off the board, and says when it is done.
class PegTallyPresentation final : public engine::Component {
 public:
  static void describe(engine::Describe<PegTallyPresentation>&);

 protected:
  void onStart() override;

 private:
  void onRequested(const EventArgs& args);
  static void clearDefeatedPegs();
  engine::Routine present();

  Subscriptions _events;
  float _delayAfterFinishingTally = 0.4f;  // seconds
};

}  // namespace N_game
