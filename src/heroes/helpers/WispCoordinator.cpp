#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/hero/UIHeroModel.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Marks what circles round the hero.
class WispController final : public engine::Component {
 public:
  static void describe(engine::Describe<WispController>& type) { type.base<engine::Component>(); }
};
const engine::Registered<WispController> registered{"WispController"};

// Leads the wisps on a circle round the hero, evenly spaced. They trail a little behind.
class WispCoordinator final : public engine::Component {
 public:
  static void describe(engine::Describe<WispCoordinator>& type) {
    using Self = WispCoordinator;
    type.base<engine::Component>()
        .field("rotationSpeed", &Self::_rotationSpeed)
        .field("rotationRadius", &Self::_rotationRadius)
        .field("wispTrackingSpeed", &Self::_wispTrackingSpeed)
        .field("bonusPropBuffDef", &Self::_bonusPropBuffDef)
        .field("rotationSpeedBonus", &Self::_rotationSpeedBonus)
        .field("rotationRadiusBonus", &Self::_rotationRadiusBonus);
  }

 protected:
  void onStart() override {
    if (object().getInParents<UIHeroModel>()) return object().destroy();
    _events.join<&WispCoordinator::onActorSpawned>(E_GameEvent::EGE_ActorSpawned, this);
    _events.join<&WispCoordinator::onActorRemoved>(E_GameEvent::EGE_ActorRemoved, this);
  }

  // The circle turns with the board's clock, but the wisps come to their places at any time.
  void onFrame(float time) override {
    std::erase_if(_wisps, [](const auto& wisp) { return !wisp; });  // they went with their board
    if (_wisps.empty()) return;
    _angularOffset += SimulationTime::getDeltaSimulationTime(time) * _currentRotationSpeed;
    if (_angularOffset > 360) _angularOffset -= 360;
    const float apart = 360 / static_cast<float>(_wisps.size());
    float angle = _angularOffset;
    for (const engine::Ref<engine::SceneObject>& wisp : _wisps) {
      lead(*wisp, angle, time);
      angle += apart;
    }
  }

 private:
  void lead(engine::SceneObject& wisp, float angle, float time) const {
    const engine::Quat turn = engine::turned(angle);
    const engine::Vec3 place =
        object().worldPosition() + turn * engine::Vec3(0, _currentRotationRadius, 0);
    const float left = 1 - std::clamp(_wispTrackingSpeed, 0.0f, 1.0f);  // after a sixtieth second
    wisp.setWorldPosition(glm::mix(place, wisp.worldPosition(), std::pow(left, time * 60)));
    wisp.setWorldRotation(turn);
  }

  void onActorSpawned(const ActorSpawnedData& spawned) {
    if (isWisp(spawned.actor)) {
      N_extensions::ListEx::AddUnique(_wisps,
                                      engine::Ref<engine::SceneObject>(&spawned.actor->object()));
      rememberNewest();
    }
    const bool hasBonus = BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), _bonusPropBuffDef, "");
    _currentRotationSpeed = hasBonus ? _rotationSpeedBonus : _rotationSpeed;
    _currentRotationRadius = hasBonus ? _rotationRadiusBonus : _rotationRadius;
  }

  void onActorRemoved(const ActorRemovedData& removed) {
    if (!isWisp(removed.actor)) return;
    N_extensions::ListEx::RemoveLast(_wisps,
                                     engine::Ref<engine::SceneObject>(&removed.actor->object()));
    rememberNewest();
  }

  // The hero remembers the newest wisp as "WISP", since the actions that take one away take that
  // one.
  void rememberNewest() const {
    BoardActor* hero = ObjectMan::getHeroActor();
    if (!hero) return;
    if (_wisps.empty() || !_wisps.back()) return hero->removeContextEntry("WISP");
    hero->setBoardActorContextEntry("WISP", _wisps.back()->get<BoardActor>());
  }

  static bool isWisp(const engine::Ref<BoardActor>& actor) {
    return actor && actor->tag() == E_ActorTag::Wisp;
  }

  // Authored
  float _rotationSpeed = 180;  // degrees a second
  float _rotationRadius = 4.5f;
  float _wispTrackingSpeed = 0.35f;  // of the way to its place, in a sixtieth of a second
  const BuffDefinition* _bonusPropBuffDef = nullptr;  // on the hero: these instead
  float _rotationSpeedBonus = 180;
  float _rotationRadiusBonus = 4.5f;

  // Running
  std::vector<engine::Ref<engine::SceneObject>> _wisps;  // as they came
  float _angularOffset = 0;                              // degrees
  float _currentRotationSpeed = 0;
  float _currentRotationRadius = 0;
  Subscriptions _events;
};
const engine::Registered<WispCoordinator> registered{"WispCoordinator"};

}  // namespace
}  // namespace N_game
