#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ContactEvents.h"
#include "engine/data/Describe.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Pushes whatever a storm touches.
class StormPhysicsPushHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<StormPhysicsPushHelper>& type) {
    type.base<engine::Component>()
        .required("stormActor", &StormPhysicsPushHelper::_stormActor)
        .required("forceToAdd", &StormPhysicsPushHelper::_forceToAdd);
  }

 protected:
  void onEnabled() override {
    using Self = StormPhysicsPushHelper;
    _bodiesToPush.clear();
    _events.join<&Self::onEnter>(E_GameEvent::EGE_ActorCollisionOnEnter, this);
    _events.join<&Self::onExit>(E_GameEvent::EGE_ActorCollisionOnExit, this);
  }
  void onDisabled() override { _events.leave(); }

  // By the board's clock, so that a hero who slows it down to aim isn't blown away meanwhile.
  void onFrame(float time) override {
    const float simTime = SimulationTime::getDeltaSimulationTime(time);
    if (simTime <= 0) return;
    for (const engine::Ref<EnginePhysicsObject>& body : _bodiesToPush) {
      if (body) body->applyCentralImpulse(_forceToAdd * (simTime * 60));
    }
  }

 private:
  void onEnter(const ActorCollisionOnEnterData& contact) {
    if (const auto other = findOther(contact)) _bodiesToPush.push_back(*other);
  }
  void onExit(const ActorCollisionOnExitData& contact) {
    if (const auto other = findOther(contact)) {
      N_extensions::ListEx::RemoveLast(_bodiesToPush, *other);
    }
  }

  template <class Contact>
  std::optional<engine::Ref<EnginePhysicsObject>> findOther(const Contact& contact) const {
    const BoardActor* other = nullptr;
    if (contact.actor0 == _stormActor) {
      other = contact.actor1.get();
    } else if (contact.actor1 == _stormActor) {
      other = contact.actor0.get();
    }
    if (!other) return std::nullopt;
    return other->physics();
  }

  engine::Ref<BoardActor> _stormActor;
  engine::Vec3 _forceToAdd{0};  // as an impulse, in a sixtieth of a second of play
  std::vector<engine::Ref<EnginePhysicsObject>> _bodiesToPush;  // once for each contact
  Subscriptions _events;
};
const engine::Registered<StormPhysicsPushHelper> registered{"StormPhysicsPushHelper"};

}  // namespace
}  // namespace N_game
