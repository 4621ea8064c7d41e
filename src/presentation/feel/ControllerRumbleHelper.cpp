#include "app/Settings.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "presentation/feel/HeroHurt.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

// The controller in the player's hands shakes when the hero is hurt.
class ControllerRumbleHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<ControllerRumbleHelper>& type) {
    using Self = ControllerRumbleHelper;
    type.base<engine::Component>()
        .required("leftMotor", &Self::_leftMotor)
        .required("rightMotor", &Self::_rightMotor)
        .required("time", &Self::_time)
        .field("delayTime", &Self::_delayTime)
        .method("triggerRumble", &Self::triggerRumble);
  }

  void triggerRumble() {
    const Settings* settings = Settings::singleton();
    if (settings && !settings->getBoolValue(Settings::E_Setting::RumbleOn)) return;
    _timer = _time;
    _delayTimer = _delayTime;
    _isWaitingToRumble = _isUpdatingRumble = true;
  }

 protected:
  void onStart() override {
    using Self = ControllerRumbleHelper;
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  }
  void onDisabled() override {
    if (_isUpdatingRumble) ConsoleHelper::SetControllerVibration(0, 0);
    _isUpdatingRumble = false;
  }

  void onFrame(float time) override {
    if (!_isUpdatingRumble) return;
    _delayTimer -= time;
    if (_delayTimer >= 0) return;
    if (_isWaitingToRumble) ConsoleHelper::SetControllerVibration(_leftMotor, _rightMotor);
    _isWaitingToRumble = false;
    _timer -= time;
    if (_timer >= 0) return;
    ConsoleHelper::SetControllerVibration(0, 0);
    _isUpdatingRumble = false;
  }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (hurtsHero(change) && Control::getLastActiveDevice() == E_Device::Controller) {
      triggerRumble();
    }
  }

  // Authored
  float _leftMotor = 0, _rightMotor = 0;  // 0 to 1
  float _time = 0, _delayTime = 0;        // seconds

  // Running
  float _timer = 0, _delayTimer = 0;
  bool _isUpdatingRumble = false;   // on, or about to begin
  bool _isWaitingToRumble = false;  // about to begin
  Subscriptions _events;
};
const engine::Registered<ControllerRumbleHelper> registered{"ControllerRumbleHelper"};

}  // namespace
}  // namespace N_game
