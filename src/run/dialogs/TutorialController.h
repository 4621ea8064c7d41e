#pragma once

#include "app/events/Subscriptions.h"
#include "run/dialogs/Tutorial.h"

namespace N_game {

// Answers who asks for a tutorial: with the first that fits, at most one a frame, or by saying that
// there is none. States wait for that answer.
class TutorialController final : public engine::Component {
 public:
  static void describe(engine::Describe<TutorialController>&);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float) override { _tutorialActive = false; }

 private:
  void onTutorialRequested(const TutorialRequestedData& request);

  // Authored
  std::vector<engine::Ref<Tutorial>> _tutorials;  // the first that fits plays

  // Running
  bool _tutorialActive = false;  // one was started in this frame
  Subscriptions _events;
};

}  // namespace N_game
