#include "engine/animation/AnimatedPanel.h"

namespace engine {

static const Registered<AnimatedPanel> registered{"AnimatedPanel"};

void AnimatedPanel::describe(Describe<AnimatedPanel>& type) {
  type.base<Component>()
      .method("enterCompleted", &AnimatedPanel::enterCompleted)
      .method("exitCompleted", &AnimatedPanel::exitCompleted);
}

}  // namespace engine
