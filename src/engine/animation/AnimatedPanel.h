#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {

// What the clips "panel-enter" and "panel-exit" tell at their end, on the object that they move.
class AnimatedPanel : public Component {
 public:
  static void describe(Describe<AnimatedPanel>&);

  virtual void enterCompleted() = 0;
  virtual void exitCompleted() = 0;
};

}  // namespace engine
