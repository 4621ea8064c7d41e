#pragma once

#include "engine/data/Describe.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class UIBuffIndicator;

// Lets the signs of all buffs on one target stand around it like a fan. New ones come into the
// middle, and the others make room.
class UIBuffIndicatorArena final : public engine::Component {
 public:
  static void describe(engine::Describe<UIBuffIndicatorArena>&);
  void attachBuffIndicator(UIBuffIndicator& indicator);
  void removeBuffIndicator(const UIBuffIndicator& indicator);
  engine::Vec3 getDesiredOffsetForIndex(int indicatorIndex) const;
  const std::vector<engine::Ref<UIBuffIndicator>>& indicators() const { return _indicators; }
  engine::Vec3 center() const { return object().worldPosition() - _offsetFromParent; }

 protected:
  void onCreated() override;
  void onFrame(float time) override;

 private:
  float _angleOffsetDegrees = 15;  // between two signs
  float _angleOffsetDegreesBigUI = 70;
  engine::Vec3 _offsetFromParent{0};
  std::vector<engine::Ref<UIBuffIndicator>> _indicators;
  bool _isDirty = false;  // some are on their way
};

}  // namespace N_game
