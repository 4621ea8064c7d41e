#pragma once

#include "app/events/Subscriptions.h"
#include "board/pegs/PegDefinition.h"
#include "engine/objects/SceneObject.h"
#include "hud/cards/StaysOnPanel.h"

namespace N_game {

// A pupil that rolls to the edge of its eye, toward whatever the eye looks at.
class EyeTracker final : public engine::Component, public StaysOnPanel {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID = -1, ET_HeroModel, ET_NearestMonster, ET_CustomTarget)

  struct Bounds {  // how far the pupil gets from where it is drawn
    static void describe(engine::Describe<Bounds>&);
    engine::Vec3 center{0};
    engine::Vec3 extents{0};
  };

  static void describe(engine::Describe<EyeTracker>&);

  void setType(E_Type type) { _type = type; }
  void setCustomTarget(engine::SceneObject* target) { _target = target; }
  engine::SceneObject* getTarget() const { return _target.get(); }

  void disableByAnimation() { _isDisabledByAnimation = true; }
  void enableByAnimation() { _isDisabledByAnimation = false; }
  void disableEyeTracking() { _isDisabledByEvent = true; }

 protected:
  void onEnabled() override;
  void onStart() override { _localOrigin = object().position(); }
  void onLateFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  void onRoundBeginning() { _isDisabledByEvent = false; }
  void onRoundEnding() { _isDisabledByEvent = _isDisabledByEvent || _relaxAtRoundEnd; }
  void findTarget();
  void showLook();
  void Log(const std::string& msg) const;
  engine::Vec3 edgeToward(const engine::Vec3& way) const;

  // Authored
  bool _debug = false;  // tells and shows what it looks at
  E_Type _type = E_Type::ET_HeroModel;
  Bounds _bounds;
  bool _relaxAtRoundEnd = false;
  engine::Ref<EyeTracker> _eyeTrackerToMimic;
  std::vector<const PegDefinition*> _additionalTargetPegs;

  // Running
  engine::Vec3 _localOrigin{0};
  engine::Ref<engine::SceneObject> _target;
  bool _isDisabledByAnimation = false;
  bool _isDisabledByEvent = false;
  Subscriptions _events;
};

}  // namespace N_game
