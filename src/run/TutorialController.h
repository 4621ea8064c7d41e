#pragma once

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
  void onDestroyed() override;

 private:
  void onRequested();
};

}  // namespace N_game
