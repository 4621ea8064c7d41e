#include <algorithm>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/objects/Component.h"
#include "heroes/HeroBase.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"

namespace N_game {
namespace {

using engine::Vec2;

// Once a board is won the hero leans toward where the player points: which chest it lands beside is
// aimed for, not chance. Whoever keeps still falls as the last bump has it.
class LastFall final : public engine::Component {
 public:
  static void describe(engine::Describe<LastFall>& type) {
    type.base<engine::Component>()
        .required("speed", &LastFall::_speed)
        .required("pull", &LastFall::_pull)
        .required("sign", &LastFall::_sign);
  }

 protected:
  void onEnabled() override {
    _events.join<&LastFall::begin>(E_GameEvent::EGE_FinaleStarted, this);
    _events.join<&LastFall::end>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
    _events.join<&LastFall::end>(E_GameEvent::EGE_RoundEnding, this);
  }
  void onDisabled() override {
    end();
    _events.leave();
  }

  void onFrame(float time) override {
    if (!_isFalling) return;
    const HeroBase* hero = ObjectMan::getHeroBase();
    if (!hero || !hero->isActive()) return end();
    const engine::Vec3 place = hero->object().worldPosition();
    _sign->setWorldPosition(place);
    const float side = wantedSide(place.x);
    if (side == 0) return;
    engine::Vec3 speed = hero->physics()->getLinearVelocity();
    const float most = _pull * SimulationTime::getDeltaSimulationTime(time);
    speed.x += std::clamp(side * _speed - speed.x, -most, most);
    hero->physics()->setLinearVelocity(speed);
  }

 private:
  void begin() {
    _isFalling = true;
    _pointer = pointer();
    _sign->setActive(true);
  }
  void end() {
    _isFalling = false;
    if (_sign) _sign->setActive(false);
  }

  static Vec2 pointer() {
    const bool isTouch = Control::getLastActiveDevice() == E_Device::Touch;
    return Control::get2DAction(isTouch ? "TouchPosition" : "MousePosition");
  }

  // -1 is left; 0 as long as nobody points anywhere
  float wantedSide(float from) {
    constexpr float leastStick = 0.25f, leastMove = 0.004f, closeEnough = 10;
    const E_Device device = Control::getLastActiveDevice();
    const float stick = device == E_Device::Touch ? 0 : Control::get2DAction("Aim").x;
    if (std::abs(stick) > leastStick) return std::clamp(stick, -1.0f, 1.0f);
    if (device != E_Device::Touch && device != E_Device::KeyboardMouse) return 0;
    const Vec2 now = pointer();
    if (now == Vec2(0) || (_pointer && glm::distance(now, *_pointer) < leastMove)) return 0;
    _pointer.reset();
    return std::clamp((CameraController::ScreenToWorldPoint(now).x - from) / closeEnough, -1.0f,
                      1.0f);
  }

  // Authored
  float _speed = 0;                        // to the side at most
  float _pull = 0;                         // how much of it in a second
  engine::Ref<engine::SceneObject> _sign;  // goes along with the hero

  // Running
  bool _isFalling = false;
  std::optional<Vec2> _pointer;  // where it lay when the board was won, until it moves
  Subscriptions _events;
};
const engine::Registered<LastFall> registered{"LastFall"};

}  // namespace
}  // namespace N_game
