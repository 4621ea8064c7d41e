#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Lets buttons and animations of a scene do what an input action does.
class FireAction final : public engine::Component {
 public:
  static void describe(engine::Describe<FireAction>&);

  void FireImmediate();  // seen by what updates later in this frame
  void FireOnUpdate() { _needsFire = true; }

 protected:
  void onFrame(float dt) override;

 private:
  std::string _actionId;
  bool _needsFire = false;
};

}  // namespace N_game
