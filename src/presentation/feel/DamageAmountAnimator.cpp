#include "engine/objects/Engine.h"
#include "engine/objects/SceneObject.h"
#include "engine/system/Random.h"

namespace N_game {
namespace {

using engine::Vec2;

// Throws its object into the air, a number for instance, and lets it fall.
class DamageAmountAnimator final : public engine::Component {
 public:
  static void describe(engine::Describe<DamageAmountAnimator>& type) {
    using Self = DamageAmountAnimator;
    type.base<engine::Component>()
        .required("angleRange", &Self::_angleRange)
        .required("initialSpeedRange", &Self::_initialSpeedRange)
        .required("gravityAcceleration", &Self::_gravityAcceleration)
        .required("travelDuration", &Self::_travelDuration);
  }

 protected:
  void onCreated() override {
    engine::Random& random = engine::services().random;
    const float angle = glm::radians(random.range(_angleRange.x, _angleRange.y));
    const float speed = random.range(_initialSpeedRange.x, _initialSpeedRange.y);
    _velocity = Vec2(std::cos(angle), std::sin(angle)) * speed;
  }

  void onFrame(float time) override {
    _time += time;
    if (_time >= _travelDuration) return;
    _velocity.y += _gravityAcceleration * time;
    object().setWorldPosition(object().worldPosition() + engine::Vec3(_velocity * time, 0));
  }

 private:
  // Authored
  Vec2 _angleRange{0};             // degrees; 0 is to the right, 90 is up
  Vec2 _initialSpeedRange{0};      // units a second
  float _gravityAcceleration = 0;  // below 0 it falls
  float _travelDuration = 0;       // seconds, then it hangs still

  // Running
  Vec2 _velocity{0};
  float _time = 0;
};
const engine::Registered<DamageAmountAnimator> registered{"DamageAmountAnimator"};

}  // namespace
}  // namespace N_game
