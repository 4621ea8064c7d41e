#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {

// Stands on an object that the clips "panel-enter" and "panel-exit" move. They call it at the end.
class AnimatedPanel : public Component {
 public:
  static void describe(Describe<AnimatedPanel>&);

  virtual void enterCompleted() = 0;
  virtual void exitCompleted() = 0;
};

}  // namespace engine
