#include "app/Settings.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/data/Curve.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "engine/system/Random.h"
#include "heroes/HeroBase.h"
#include "presentation/feel/HeroHurt.h"
#include "presentation/feel/ScreenShake.h"

namespace N_game {
namespace {

using engine::Vec3;
using Reason = E_HealthModificationReason;

// Shakes the board's camera when the hero is hurt: at random, or away from what did it.
class ScreenShaker final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID = -1, Chaos, Directed, COUNT)

  static void describe(engine::Describe<ScreenShaker>& type) {
    type.base<engine::Component>()
        .required("boardCamera", &ScreenShaker::_boardCamera)
        .required("type", &ScreenShaker::_type)
        .required("magnitudeCurve", &ScreenShaker::_magnitudeCurve)
        .field("damping", &ScreenShaker::_damping)
        .field("shakeInDirectionOfMotion", &ScreenShaker::_shakeInDirectionOfMotion)
        .field("enableOnHealthReduced", &ScreenShaker::_enableOnHealthReduced)
        .field("enableOnSpikeHit", &ScreenShaker::_enableOnSpikeHit)
        .field("enableOnKeyPress", &ScreenShaker::_enableOnKeyPress)
        .field("testDirection", &ScreenShaker::_testDirection)
        .method("triggerShake", &ScreenShaker::triggerShake)
        .method("triggerDirectionalShake", &ScreenShaker::triggerDirectionalShake)
        .lateOrder(engine::LateOrder::Shake);
  }

  static ScreenShaker* directed() { return _directed.get(); }
  float duration() const { return _magnitudeCurve.lastTime(); }

  void triggerShake() {
    if (mayShake()) _timeShaking = 0;
  }
  void triggerDirectionalShake(Vec3 direction) {
    if (!mayShake()) return;
    _timeShaking = longAgo;  // so that this push counts, whatever shook before
    push(direction, 1);
    _isOwn = true;
  }
  // A monster that is hit at the same moment as the hero changes nothing.
  void push(const Vec3& direction, float strength) {
    constexpr float moment = 0.1f;  // seconds in which a weaker shock changes nothing either
    if (!mayShake() || (_timeShaking < moment && (_isOwn || strength < _strength))) return;
    _timeShaking = 0;
    _shakeDirection = direction;
    _strength = strength;
    _isOwn = false;
  }

 protected:
  void onEnabled() override {
    if (_type == E_Type::Directed) _directed = this;
    _timeShaking = longAgo;
    _events.join<&ScreenShaker::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float) override {
    if (!_enableOnKeyPress || !engine::services().input.wasAnyKeyPressed()) return;
    if (_type == E_Type::Directed) triggerDirectionalShake(_testDirection);
    if (_type == E_Type::Chaos) triggerShake();
  }

  // The camera has just been placed, so each push is from there.
  void onLateFrame(float time) override {
    if (_timeShaking >= duration()) return;
    _timeShaking = std::min(duration(), _timeShaking + time);
    engine::SceneObject& camera = _boardCamera->object();
    camera.setPosition(camera.position() + offset(_magnitudeCurve.at(_timeShaking)));
  }

 private:
  static constexpr float longAgo = 999;

  static bool mayShake() {
    const Settings* settings = Settings::singleton();
    return !settings || settings->getBoolValue(Settings::E_Setting::ScreenshakeOn);
  }

  Vec3 offset(float magnitude) {
    if (_type == E_Type::Directed) {
      const float length = glm::length(_shakeDirection);
      return length > 1e-5f ? _shakeDirection * (magnitude * _strength / length) : Vec3(0);
    }
    if (_type != E_Type::Chaos) return Vec3(0);
    engine::Random& random = engine::services().random;
    const float x = random.range(-1, 1);
    const Vec3 target = Vec3(x, random.range(-1, 1), 0) * magnitude;
    const Vec3 moved = glm::mix(_previousOffset, target, std::clamp(1 - _damping, 0.0f, 1.0f));
    _previousOffset = target;
    return moved;
  }

  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (!_enableOnHealthReduced || !hurtsHero(change, _enableOnSpikeHit)) return;
    if (_type == E_Type::Chaos) return triggerShake();
    if (_type != E_Type::Directed) return;
    if (const std::optional<Vec3> push = pushOf(change)) triggerDirectionalShake(*push);
  }

  std::optional<Vec3> pushOf(const ActorHealthModifiedData& change) const {
    constexpr Vec3 up{0, 1, 0};
    switch (change.reason) {
      case Reason::Spikes:
        return -up;
      case Reason::Ability:
        return change.instigator && change.instigator->peg() ? awayFrom(*change.instigator) : up;
      case Reason::Impact:
        if (change.source) return awayFrom(*change.source);
        engine::log().error("Health modified by impact with actor that didn't have a peg source!");
        return up;
      default:
        return std::nullopt;
    }
  }

  Vec3 awayFrom(const BoardActor& other) const {
    const HeroBase* hero = ObjectMan::getHeroBase();
    if (!hero) return Vec3(0);
    const Vec3 way = hero->object().worldPosition() - other.object().worldPosition();
    return _shakeInDirectionOfMotion ? -way : way;
  }

  // Authored
  engine::Ref<engine::Camera> _boardCamera;
  E_Type _type = E_Type::INVALID;
  engine::KeyedCurve _magnitudeCurve;  // world units by seconds
  float _damping = 0;                  // at 1, each frame uses the offset of the one before
  bool _shakeInDirectionOfMotion = false;
  bool _enableOnHealthReduced = true;
  bool _enableOnSpikeHit = false;
  bool _enableOnKeyPress = false;  // to try it out
  Vec3 _testDirection{0};

  // Running
  Vec3 _previousOffset{0};
  float _timeShaking = longAgo;
  Vec3 _shakeDirection{0};
  float _strength = 1;
  bool _isOwn = false;  // the hero's, not a monster's
  Subscriptions _events;

  static inline engine::Ref<ScreenShaker> _directed;
};
const engine::Registered<ScreenShaker> registered{"ScreenShaker"};

}  // namespace

void shakeBoard(const Vec3& direction, float strength) {
  if (ScreenShaker* shaker = ScreenShaker::directed()) shaker->push(direction, strength);
}

}  // namespace N_game
