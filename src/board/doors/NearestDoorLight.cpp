#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/doors/ExitCollisionHandler.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroBase.h"
#include "physics/preview/SimVisualizer.h"

namespace N_game {
namespace {

// Lights up while the hero aims at or falls toward this door and no other: one sees where one will
// end up, also after a shot that missed.
class NearestDoorLight final : public engine::Component {
 public:
  static void describe(engine::Describe<NearestDoorLight>& type) {
    type.base<engine::Component>()
        .required("door", &NearestDoorLight::_door)
        .required("light", &NearestDoorLight::_light)
        .required("heightToSee", &NearestDoorLight::_heightToSee);
  }

 protected:
  void onCreated() override { _rest = _light->scale(); }
  void onEnabled() override {
    _events.join<&NearestDoorLight::onExitsRevealed>(E_GameEvent::EGE_ExitsRevealed, this);
    _events.join<&NearestDoorLight::onLanding>(E_GameEvent::EGE_HeroReachedExit, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    _glow = glm::mix(_glow, isNearest() ? 1.0f : 0.0f, std::min(time * 9, 1.0f));
    _light->setScale(_rest * _glow);
  }

 private:
  void onExitsRevealed() {
    const auto doors = engine::current().findAll<ExitCollisionHandler>();
    _doors.assign(doors.begin(), doors.end());
    const auto previews = engine::current().findAll<SimVisualizer>();
    if (!previews.empty()) _preview = previews.front();
  }
  void onLanding() { _doors.clear(); }

  bool isNearest() const {
    const HeroBase* hero = ObjectMan::getHeroBase();
    if (!hero || !_door || _doors.empty()) return false;
    const bool isAiming = !hero->isActive() && _preview;
    const engine::Vec3 place =
        isAiming ? _preview->getFineAimFocalPoint() : hero->object().worldPosition();
    if (place.y > _heightToSee) return false;
    const auto distance = [&](const ExitCollisionHandler& door) {
      return std::abs(door.object().worldPosition().x - place.x);
    };
    return std::ranges::all_of(
        _doors, [&](const auto& other) { return !other || distance(*other) >= distance(*_door); });
  }

  // Authored
  engine::Ref<ExitCollisionHandler> _door;
  engine::Ref<engine::SceneObject> _light;
  float _heightToSee = 0;

  // Running
  engine::Vec3 _rest{1};
  float _glow = 0;
  std::vector<engine::Ref<ExitCollisionHandler>> _doors;  // while one of them is to be chosen
  engine::Ref<SimVisualizer> _preview;
  Subscriptions _events;
};
const engine::Registered<NearestDoorLight> registered{"NearestDoorLight"};

}  // namespace
}  // namespace N_game
