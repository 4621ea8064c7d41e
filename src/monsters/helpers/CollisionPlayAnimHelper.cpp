#include "engine/animation/Animator.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// Whatever touches the body of its object sets something off: a wobble, a flash.
class CollisionPlayAnimHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<CollisionPlayAnimHelper>& type) {
    type.base<engine::Component>()
        .required("animator", &CollisionPlayAnimHelper::_animator)
        .required("triggerToSetOnHit", &CollisionPlayAnimHelper::_triggerToSetOnHit);
  }

 protected:
  void onCreated() override {
    if (auto* physics = object().get<EnginePhysicsObject>()) {
      physics->addCollisionListener(listener());
    }
  }
  void onDestroyed() override {
    if (auto* physics = object().get<EnginePhysicsObject>()) {
      physics->removeCollisionListener(listener());
    }
  }

 private:
  EnginePhysicsObject::CollisionDelegate listener() {
    return EnginePhysicsObject::CollisionDelegate::to<&CollisionPlayAnimHelper::onCollision>(this);
  }
  void onCollision(const CollisionInfo& collision) {
    if (collision.other && _animator) _animator->setTrigger(_triggerToSetOnHit);
  }

  engine::Ref<engine::Animator> _animator;
  std::string _triggerToSetOnHit;
};

const engine::Registered<CollisionPlayAnimHelper> registered{"CollisionPlayAnimHelper"};

}  // namespace
}  // namespace N_game
