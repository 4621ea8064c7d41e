#pragma once

#include "engine/data/Calls.h"
#include "engine/objects/Component.h"

namespace N_game {

// Calls what a scene has bound to input actions, when they start.
class ReceiveControl final : public engine::Component {
 public:
  struct ControlAction {
    std::string controlID;
    engine::Calls<> engineEvent;
    static void describe(engine::Describe<ControlAction>&);
  };

  static void describe(engine::Describe<ReceiveControl>&);

  void setRCEnabledAnimHelper(int value);  // 1 enables it, for animation events

 protected:
  void onFrame(float dt) override;

 private:
  std::vector<ControlAction> _controlActions;
};

}  // namespace N_game
