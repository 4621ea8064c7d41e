#pragma once

#include "engine/data/Describe.h"
#include "engine/objects/Component.h"

namespace N_game {

// One of the choices of a list menu, beside its button: says when it is left out.
class UIListMenuEntry final : public engine::Component {
 public:
  static void describe(engine::Describe<UIListMenuEntry>&);
  bool ShouldIgnore() const;

 private:
  bool _ignoreForConsoles = false;
  bool _ignoreForIOSandTVOS = false;  // and all else that is held in the hand
  bool _ignoreWithoutActiveRun = false;
};

}  // namespace N_game
