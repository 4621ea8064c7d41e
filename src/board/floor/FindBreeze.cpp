#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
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
        .required("haste", &Self::_haste)
        .required("speed", &Self::_speed)
        .required("glide", &Self::_glide)
        .required("grip", &Self::_grip)
        .required("push", &Self::_push)
        .required("lift", &Self::_lift)
        .required("near", &Self::_near)
        .required("stepsPerSecond", &Self::_stepsPerSecond);
  }

 protected:
  void onEnabled() override {
    using Self = FindBreeze;
    _events.join<&Self::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
    _events.join<&Self::onHeroLaunchStarted>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::onLanding>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    const float steps = stepsAside();
    if (steps != 0) _restingMouse = Control::get2DAction("MousePosition");
    const HeroBase* hero = ObjectMan::isInitialized() ? ObjectMan::getHeroBase() : nullptr;
    if (_chests.empty() || !hero || !hero->isActive()) return;
    const Vec3 here = hero->object().worldPosition();
    point(here.x, steps * _stepsPerSecond * time);
    const LootChest* wanted = _place ? nearestTo(*_place) : nullptr;
    if (wanted) carry(*hero->physics(), wanted->object().worldPosition() - here, time);
    tell(wanted ? wanted : chestBelow(here));
  }

 private:
  void onFinaleStarted() {
    const auto chests = engine::current().findAll<LootChest>();
    _chests.assign(chests.begin(), chests.end());
    _place.reset();
  }
  // Who is shot at a find wants that one, wherever the mouse was for it.
  void onHeroLaunchStarted() {
    for (const auto& chest : _chests) {
      if (chest && chest->isTold()) _place = chest->object().worldPosition().x;
    }
    _restingMouse = Control::get2DAction("MousePosition");
  }
  void onLanding() { _chests.clear(); }

  // By keys and stick from find to find; a drag that turns the ballista is a finger, which points.
  static float stepsAside() {
    if (Control::getLastActiveDevice() == E_Device::Touch) return 0;
    return std::clamp(Control::get2DAction("Aim").x + Control::get2DAction("PreciseAim").x, -1.0f,
                      1.0f);
  }

  void point(float hero, float way) {
    const float wall = std::abs(SimParams::wallDistance());
    if (way != 0) _place = std::clamp(_place.value_or(hero) + way, -wall, wall);
    const engine::Camera* camera = engine::Camera::main();
    const std::optional<Vec2> pixels = pointer();
    if (camera && pixels) _place = camera->toWorld(*pixels).x;
  }

  // Only what moves counts: a mouse may rest where it aimed, and the camera moves under it.
  std::optional<Vec2> pointer() {
    const engine::InputSource& input = engine::services().input;
    const E_Device device = Control::getLastActiveDevice();
    if (device == E_Device::Touch && !input.touches().empty()) {
      return input.touches().front().position;
    }
    if (device != E_Device::KeyboardMouse) return std::nullopt;
    const Vec2 mouse = Control::get2DAction("MousePosition");
    if (mouse == std::exchange(_restingMouse, mouse)) return std::nullopt;
    return input.mousePosition();
  }

  void carry(EnginePhysicsObject& hero, const Vec3& way, float time) const {
    const Vec3 speed = hero.getLinearVelocity();
    const float wish = std::clamp(way.x * _haste, -_speed, _speed);
    const float aside = std::clamp((wish - speed.x) * _grip, -_push, _push);
    const float tooFast = std::max(-speed.y - _glide, 0.0f);
    const float farAway = std::min(std::abs(way.x) / _near, 1.0f);
    const float up = std::min(tooFast * _grip, _lift) * farAway;
    hero.applyCentralImpulse(Vec3(aside, up, 0) * SimulationTime::getDeltaSimulationTime(time));
  }

  LootChest* nearestTo(float x) const {
    const auto distance = [x](const engine::Ref<LootChest>& chest) {
      return chest ? std::abs(chest->object().worldPosition().x - x) : 1e9f;
    };
    return std::ranges::min_element(_chests, {}, distance)->get();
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
  float _haste = 0;            // of the way that is left, a second
  float _speed = 0;            // aside, at most
  float _glide = 0;            // falling speed that the air allows while the find is far
  float _grip = 0;             // how soon the air has its way
  float _push = 0, _lift = 0;  // at most
  float _near = 0;             // from there on the hero just drops
  float _stepsPerSecond = 0;   // as far as keys and stick move what they point at

  // Running
  std::vector<engine::Ref<LootChest>> _chests;  // while one of them is to be won
  std::optional<float> _place;                  // that the player points at, across the board
  Vec2 _restingMouse{0};
  Subscriptions _events;
};
const engine::Registered<FindBreeze> registered{"FindBreeze"};

}  // namespace
}  // namespace N_game
