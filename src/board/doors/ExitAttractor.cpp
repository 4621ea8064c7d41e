#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/data/Curve.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Draws the hero to its exit once it has bounced on the floor often enough.
class ExitAttractor final : public engine::Component {
 public:
  static void describe(engine::Describe<ExitAttractor>& type) {
    using Self = ExitAttractor;
    type.base<engine::Component>()
        .field("cushionHitsRequired", &Self::_cushionHitsRequired)
        .required("horizontalDistanceToHorizontalForceCurve",
                  &Self::_horizontalDistanceToHorizontalForceCurve)
        .required("horizontalDistanceToVerticalForceCurve",
                  &Self::_horizontalDistanceToVerticalForceCurve)
        .required("verticalDistanceToForceCurve", &Self::_verticalDistanceToForceCurve)
        .field("scaleFactor", &Self::_scaleFactor)
        .check<&Self::check>();
  }

 protected:
  void onEnabled() override {
    _cushionHitCount = 0;
    _events.join<&ExitAttractor::onCushionHit>(E_GameEvent::EGE_ExitCushionHit, this);
    _events.join<&ExitAttractor::onHeroReachedExit>(E_GameEvent::EGE_HeroReachedExit, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    const BoardActor* hero = ObjectMan::getHeroActor();
    if (!_isAttractive || !hero) return;
    const engine::Vec3 way = object().worldPosition() - hero->object().worldPosition();
    const engine::Vec2 distance(std::abs(way.x), std::abs(way.y));
    const float side = way.x < 0 ? -1.1f : 0.9f;  // unlike, so that two exits never hold it still
    const float aside = side * _horizontalDistanceToHorizontalForceCurve.at(distance.x);
    const float down = _verticalDistanceToForceCurve.at(distance.y) *
                       _horizontalDistanceToVerticalForceCurve.at(distance.x);
    const float strength = SimulationTime::getDeltaSimulationTime(time) * _scaleFactor;
    hero->physics()->applyCentralImpulse(engine::Vec3(aside, -down, 0) * strength);
  }

 private:
  // Without a pull toward the exit, the hero could bounce for ever.
  void check(const engine::Value& where) const {
    const auto draws = [](const engine::KeyedCurve& curve) {
      return std::ranges::any_of(curve.keys(), [](const auto& key) { return key.value > 0; });
    };
    if (_scaleFactor <= 0 || !draws(_horizontalDistanceToHorizontalForceCurve) ||
        !draws(_horizontalDistanceToVerticalForceCurve) || !draws(_verticalDistanceToForceCurve)) {
      where.fail("it never draws the hero: its curves and scaleFactor must rise above 0");
    }
  }

  void onCushionHit() {
    if (_isAttractive || ++_cushionHitCount <= _cushionHitsRequired) return;
    _isAttractive = true;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_StartExitAttraction);
  }
  void onHeroReachedExit() { _isAttractive = false; }

  // Authored. Each curve takes a distance and gives a force.
  int _cushionHitsRequired = 5;
  engine::KeyedCurve _horizontalDistanceToHorizontalForceCurve;
  engine::KeyedCurve _horizontalDistanceToVerticalForceCurve;
  engine::KeyedCurve _verticalDistanceToForceCurve;
  float _scaleFactor = 30;

  // Running
  int _cushionHitCount = 0;
  bool _isAttractive = false;
  Subscriptions _events;
};
const engine::Registered<ExitAttractor> registered{"ExitAttractor"};

}  // namespace
}  // namespace N_game
