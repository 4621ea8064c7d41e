#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Brings up the application when a scene is started on its own.
class ApplicationHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<ApplicationHelper>& type) {
    type.base<engine::Component>();
  }

 protected:
  void onCreated() override;
};

}  // namespace N_game
