#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "app/input/TouchInputController.h"
#include "board/ObjectMan.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/ui/HeldStick.h"
#include "heroes/HeroBase.h"
#include "heroes/items/LootChest.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;

// From the last monster's fall until the landing, the air carries the hero as it would a leaf:
// toward the find that the player points at. Who points at none just falls.
class FindBreeze final : public engine::Component {
 public:
  static void describe(engine::Describe<FindBreeze>& type) {
    using Self = FindBreeze;
    type.base<engine::Component>()
        .required("punctuality", &Self::_punctuality)
        .required("speed", &Self::_speed)
        .required("glide", &Self::_glide)
        .required("grip", &Self::_grip)
        .required("push", &Self::_push)
        .required("lift", &Self::_lift)
        .field("sway", &Self::_sway)
        .field("swaysPerSecond", &Self::_swaysPerSecond)
        .field("stick", &Self::_stick);
  }

 protected:
  void onEnabled() override {
    using Self = FindBreeze;
    _events.join<&Self::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
    _events.join<&Self::onHeroLaunchStarted>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::onHeroLaunchCompleted>(E_GameEvent::EGE_HeroLaunchCompleted, this);
    _events.join<&Self::onLanding>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    const HeroBase* hero = ObjectMan::isInitialized() ? ObjectMan::getHeroBase() : nullptr;
    if (_chests.empty() || !hero || !hero->isActive()) return;
    const Vec3 here = hero->object().worldPosition();
    stepAside(here.x, time);
    point();
    if (_wanted) carry(*hero->physics(), _wanted->object().worldPosition() - here, time);
    tell(_wanted ? _wanted.get() : chestBelow(here));
  }

 private:
  void onFinaleStarted() {
    const auto chests = engine::current().findAll<LootChest>();
    _chests.assign(chests.begin(), chests.end());
    _wanted = nullptr;
    const HeroBase* hero = ObjectMan::getHeroBase();
    if (hero && hero->isActive()) freeFingers();
  }
  void onHeroLaunchCompleted() {
    if (!_chests.empty()) freeFingers();
  }
  // From now on they point; each half of the board was a skill's until then.
  static void freeFingers() {
    if (auto* touch = TouchInputController::Singleton()) touch->ClearActiveTouchRects();
  }
  // Who is shot at a find wants that one, wherever the mouse was for it.
  void onHeroLaunchStarted() {
    for (const auto& chest : _chests) {
      if (chest && chest->isTold()) _wanted = chest;
    }
    _restingMouse = engine::services().input.mousePosition();
  }
  void onLanding() { _chests.clear(); }

  // By keys and stick from find to find. A finger's drag reads like a stick, but it points.
  void stepAside(float hero, float time) {
    constexpr float leastPush = 0.4f;
    const float push = Control::getLastActiveDevice() == E_Device::Touch
                           ? 0
                           : Control::get2DAction("Aim").x + Control::get2DAction("PreciseAim").x;
    if (!_stick.step(std::abs(push) > leastPush, time)) return;
    const float from = _wanted ? _wanted->object().worldPosition().x : hero;
    const auto isOnThatSide = [&](const engine::Ref<LootChest>& chest) {
      return chest && (chest->object().worldPosition().x - from) * push > 0;
    };
    if (LootChest* next = nearestTo(from, isOnThatSide)) _wanted = next;
  }

  // A mouse may rest where it aimed, and the camera moves under it: then it only counts when it
  // lies on a find.
  void point() {
    const engine::InputSource& input = engine::services().input;
    const Vec2 mouse = input.mousePosition();
    if (mouse != std::exchange(_restingMouse, mouse)) {
      pointAt(mouse);
    } else if (!_wanted) {
      _wanted = chestAt(mouse);
    }
    for (const engine::Touch& finger : input.touches()) {
      if (finger.phase != engine::Touch::Phase::Stationary) pointAt(finger.position);
    }
  }
  void pointAt(Vec2 pixels) {
    const engine::Camera* camera = engine::Camera::main();
    if (camera) _wanted = nearestTo(camera->toWorld(pixels).x);
  }

  LootChest* chestAt(Vec2 pixels) const {
    constexpr float reach = 9;
    const engine::Camera* camera = engine::Camera::main();
    if (!camera) return nullptr;
    const Vec2 place(camera->toWorld(pixels));
    LootChest* chest = nearestTo(place.x);
    const bool isOnIt =
        chest && glm::distance(Vec2(chest->object().worldPosition()), place) < reach;
    return isOnIt ? chest : nullptr;
  }

  // No faster than he must go to be there when he lands. Where the way is too far for that, the air
  // bears him, too.
  void carry(EnginePhysicsObject& hero, const Vec3& way, float time) {
    constexpr float leastTime = 0.25f;
    const float passed = SimulationTime::getDeltaSimulationTime(time);
    const Vec3 speed = hero.getLinearVelocity();
    const float left = std::max(untilLanding(-way.y, speed.y), leastTime);
    const float needed = way.x / (left * _punctuality);
    _swing += passed * _swaysPerSecond * 2 * std::numbers::pi_v<float>;
    const float wish = std::clamp(needed, -_speed, _speed) + _sway * std::sin(_swing);
    const float aside = std::clamp((wish - speed.x) * _grip, -_push, _push);
    const float tooFast = std::max(-speed.y - _glide, 0.0f);
    const float tooFar = std::clamp(std::abs(needed) / _speed * 2 - 1, 0.0f, 1.0f);
    const float up = std::min(tooFast * _grip, _lift) * tooFar;
    hero.applyCentralImpulse(Vec3(aside, up, 0) * passed);
  }

  static float untilLanding(float height, float rising) {
    const float gravity = std::max(std::abs(SimParams::gravity().y), 1.0f);
    return (rising + std::sqrt(rising * rising + 2 * gravity * std::max(height, 0.0f))) / gravity;
  }

  LootChest* nearestTo(float x, const auto& isMeant) const {
    LootChest* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (const auto& chest : _chests) {
      if (!isMeant(chest)) continue;
      const float way = std::abs(chest->object().worldPosition().x - x);
      if (way < least) nearest = chest.get();
      least = std::min(least, way);
    }
    return nearest;
  }
  LootChest* nearestTo(float x) const {
    return nearestTo(x, [](const auto& chest) { return chest.get() != nullptr; });
  }
  const LootChest* chestBelow(const Vec3& hero) const {
    constexpr float seenFromAbove = 50;
    const LootChest* chest = nearestTo(hero.x);
    const bool isNear = chest && hero.y - chest->object().worldPosition().y < seenFromAbove;
    return isNear ? chest : nullptr;
  }
  void tell(const LootChest* chosen) const {
    for (const auto& chest : _chests) {
      if (chest) chest->setChosen(chest.get() == chosen);
    }
  }

  // Authored
  float _punctuality = 1;                // the part of the time left after which he is to be there
  float _speed = 0;                      // aside, at most
  float _glide = 0;                      // falling speed that the air allows while the find is far
  float _grip = 0;                       // how soon the air has its way
  float _push = 0, _lift = 0;            // at most
  float _sway = 0, _swaysPerSecond = 0;  // aside
  engine::HeldStick _stick;              // what keys do, too

  // Running
  std::vector<engine::Ref<LootChest>> _chests;  // while one of them is to be won
  engine::Ref<LootChest> _wanted;               // by the player
  float _swing = 0;
  Vec2 _restingMouse{0};  // pixels
  Subscriptions _events;
};
const engine::Registered<FindBreeze> registered{"FindBreeze"};

}  // namespace
}  // namespace N_game
