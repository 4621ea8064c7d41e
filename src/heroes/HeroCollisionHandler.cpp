#include "app/events/GameEventDispatcher.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroEvents.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// Tells the game whatever its hero runs into.
class HeroCollisionHandler final : public engine::Component {
 public:
  static void describe(engine::Describe<HeroCollisionHandler>& type) {
    type.base<engine::Component>();
  }

 protected:
  void onCreated() override {
    _physics = object().get<EnginePhysicsObject>();
    if (_physics) _physics->addOnEnterListener(listener());
  }
  void onDestroyed() override {
    if (_physics) _physics->removeOnEnterListener(listener());
  }

 private:
  void onEnter(const CollisionInfo& collision) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_HeroCollision,
        HeroCollisionData{.collider = collision.other ? &collision.other->object() : nullptr,
                          .contactPosition = collision.contact.position,
                          .contactNormal = collision.contact.normal});
  }
  EnginePhysicsObject::OnEnterDelegate listener() {
    return EnginePhysicsObject::OnEnterDelegate::to<&HeroCollisionHandler::onEnter>(this);
  }

  engine::Ref<EnginePhysicsObject> _physics;
};
const engine::Registered<HeroCollisionHandler> registered{"HeroCollisionHandler"};

}  // namespace
}  // namespace N_game
