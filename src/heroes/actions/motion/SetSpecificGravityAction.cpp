#include "board/ObjectMan.h"
#include "heroes/HeroBase.h"
#include "heroes/actions/Action.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// The hero falls by a weight of its own, until that is taken back.
class SetSpecificGravityAction final : public Action {
 public:
  static void describe(engine::Describe<SetSpecificGravityAction>& type) {
    using Self = SetSpecificGravityAction;
    type.base<Action>()
        .field("newGravity", &Self::_newGravity)
        .field("resetGravity", &Self::_resetGravity)
        .field("resetYVelocity", &Self::_resetYVelocity);
  }

  void trigger(BoardEventContext&) const override {
    const HeroBase* hero = ObjectMan::getHeroBase();
    EnginePhysicsObject* physics = hero ? hero->physics() : nullptr;
    if (!physics) return;
    if (_resetGravity) return physics->resetSpecificGravity();
    if (_resetYVelocity) physics->setLinearVelocity({physics->getLinearVelocity().x, 0, 0});
    physics->setSpecificGravity(_newGravity);
  }

 private:
  engine::Vec3 _newGravity{0};
  bool _resetGravity = false;  // back to the board's
  bool _resetYVelocity = false;
};
const engine::Registered<SetSpecificGravityAction> registered{"SetSpecificGravityAction"};

}  // namespace
}  // namespace N_game
