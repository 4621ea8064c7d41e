#include "board/BoardActor.h"
#include "heroes/actions/ActorAction.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// From now on others meet the target, or pass through it.
class ModifyCollisionGroupAction final : public ActorAction {
 public:
  static void describe(engine::Describe<ModifyCollisionGroupAction>& type) {
    using Self = ModifyCollisionGroupAction;
    type.base<ActorAction>()
        .required("collisionGroup", &Self::_collisionGroup)
        .field("shouldRestartPhysicsObject", &Self::_shouldRestartPhysicsObject)
        .field("modifySecondaryPhysicsObjects", &Self::_modifySecondaryPhysicsObjects)
        .field("alsoRemoveCollisionGroupFromMask", &Self::_alsoRemoveCollisionGroupFromMask)
        .field("collisionGroupToRemoveFromMask", &Self::_collisionGroupToRemoveFromMask);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    modify(roles.target.physics());
    if (!_modifySecondaryPhysicsObjects) return;
    for (const auto& physics : roles.target.secondaryPhysicsObjects()) modify(physics.get());
  }

  void modify(EnginePhysicsObject* physics) const {
    if (!physics) return;
    physics->setCollisionGroup(_collisionGroup);
    if (_alsoRemoveCollisionGroupFromMask) {
      physics->removeCollisionGroupFromMask(_collisionGroupToRemoveFromMask);
    }
    if (_shouldRestartPhysicsObject) physics->restart();
  }

  CollisionGroup _collisionGroup = CollisionGroup::None;
  bool _shouldRestartPhysicsObject = false;
  bool _modifySecondaryPhysicsObjects = false;
  bool _alsoRemoveCollisionGroupFromMask = false;
  CollisionGroup _collisionGroupToRemoveFromMask = CollisionGroup::None;
};
const engine::Registered<ModifyCollisionGroupAction> registered{"ModifyCollisionGroupAction"};

}  // namespace
}  // namespace N_game
