#pragma once

#include "engine/data/Describe.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class UIBuffIndicator;

// Lets the signs of all buffs on one target stand around it like a fan, whose middle is its parent.
// New ones come into the middle, and the others make room. The fan may also stand elsewhere, at the
// end of one of its `ways`, if it hides less of the board there.
class UIBuffIndicatorArena final : public engine::Component {
 public:
  static void describe(engine::Describe<UIBuffIndicatorArena>&);
  void attachBuffIndicator(UIBuffIndicator& indicator);
  void removeBuffIndicator(const UIBuffIndicator& indicator);
  void makeRoom();  // for a number that has changed
  engine::Vec3 getDesiredOffsetForIndex(int indicatorIndex) const;
  const std::vector<engine::Ref<UIBuffIndicator>>& indicators() const { return _indicators; }
  engine::Vec3 center() const;

 protected:
  void onCreated() override;
  void onFrame(float time) override;

 private:
  engine::Vec3 placeForIndex(int indicatorIndex) const;  // beside its parent
  void stepAside();
  float hiddenBySigns() const;

  // Authored
  float _angleOffsetDegrees = 15;  // between two signs
  float _angleOffsetDegreesBigUI = 70;
  std::vector<engine::Vec2> _ways;  // of a fan with one sign; with more it goes further sideways
  engine::Vec2 _signSize{4.6f, 5};

  // Running
  engine::Vec3 _parentsPlace{0};  // as authored
  std::vector<engine::Ref<UIBuffIndicator>> _indicators;
  bool _isDirty = false;    // some are on their way
  bool _isCrowded = false;  // a sign has come or gone: the fan looks for its best place anew
};

}  // namespace N_game
