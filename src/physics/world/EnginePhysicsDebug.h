#pragma once

#include <string>

#include "engine/objects/Component.h"

namespace N_game {

// For developers: shows the bodies of a world as they are, whatever the pictures say.
class EnginePhysicsDebug final : public engine::Component {
 public:
  static void describe(engine::Describe<EnginePhysicsDebug>&);

 protected:
  void onLateFrame(float) override;

 private:
  bool _drawingEnabled = false;
  std::string _physicsWorldAlias;
};

}  // namespace N_game
