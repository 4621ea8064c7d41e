#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_game {

// Answers who asks for a tutorial. There are none to show yet.
class TutorialController final : public engine::Component {
 public:
  static void describe(engine::Describe<TutorialController>& type) {
    type.base<engine::Component>();
  }

 protected:
  void onStart() override;

 private:
  void onRequested();
  void onPegDefeated();

  Subscriptions _events;
};

}  // namespace N_game
