#pragma once

#include "app/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// Shows where the hero would fly at the present aim: a row of dots, and a cap where it first meets
// something.
class SimVisualizer final : public engine::Component {
 public:
  static void describe(engine::Describe<SimVisualizer>&);

  void forceRefresh();
  const engine::Vec3& getFineAimFocalPoint() const { return _fineAimFocalPoint; }

 private:
  engine::Vec3 _fineAimFocalPoint{0};
};

}  // namespace N_game
