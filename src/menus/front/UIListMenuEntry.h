#pragma once

#include "engine/data/Describe.h"
#include "engine/objects/Component.h"

namespace N_game {

// One of the choices of a list menu, beside its button: says when it is left out.
class UIListMenuEntry final : public engine::Component {
 public:
  static void describe(engine::Describe<UIListMenuEntry>&);
  bool ShouldIgnore() const;
  bool isHalf() const { return _isHalf; }

 private:
  bool _isHalf = false;  // shares its row with the next one, if that is half as well
  bool _ignoreForConsoles = false;
  bool _ignoreForIOSandTVOS = false;  // and all else that is held in the hand
  bool _ignoreWithoutActiveRun = false;
  bool _ignoreIfPlatformHasNoAchievements = false;
};

}  // namespace N_game
