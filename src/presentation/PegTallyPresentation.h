#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Counts the pegs that a round has defeated, and says when it is done.
class PegTallyPresentation final : public engine::Component {
 public:
  static void describe(engine::Describe<PegTallyPresentation>&);

 protected:
  void onStart() override;
  void onDestroyed() override;

 private:
  void onRequested();
  engine::Routine present();

  float _delayAfterFinishingTally = 0.4f;  // seconds
};

}  // namespace N_game
