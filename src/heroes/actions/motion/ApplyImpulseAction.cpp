#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "heroes/actions/ActorAction.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// Sends the target off one way, whatever way it was going.
class ApplyImpulseAction final : public ActorAction {
 public:
  // Another force and direction, for when the action's own condition doesn't hold.
  struct ForceConditionPair {
    static void describe(engine::Describe<ForceConditionPair>& type) {
      type.required("condition", &ForceConditionPair::condition)
          .required("force", &ForceConditionPair::force)
          .field("directionKey", &ForceConditionPair::directionKey);
    }

    const Condition* condition = nullptr;
    float force = 0;
    ContextKey directionKey;  // the action's own when the event has none by this name
  };

  static void describe(engine::Describe<ApplyImpulseAction>& type) {
    using Self = ApplyImpulseAction;
    type.base<ActorAction>()
        .field("directionKey", &Self::_directionKey)
        .field("condition", &Self::_condition)
        .field("impulseForce", &Self::_impulseForce)
        .field("additionalForceConditionPairs", &Self::_additionalForceConditionPairs);
  }

 private:
  void act(const Roles& roles, BoardEventContext& context) const override {
    std::optional<engine::Vec2> direction = context.get<engine::Vec2>(_directionKey);
    float force = _impulseForce;
    if (_condition && !_condition->evaluate(context)) {
      const ForceConditionPair* other = findPair(context);
      if (!other) return;
      force = other->force;
      if (const auto its = context.get<engine::Vec2>(other->directionKey)) direction = its;
    }
    EnginePhysicsObject* physics = roles.target.physics();
    if (!direction || !physics) return;
    physics->resetVelocity();
    physics->setLinearVelocity({direction->x * force, direction->y * force, 0});
  }

  const ForceConditionPair* findPair(const BoardEventContext& context) const {
    for (const ForceConditionPair& pair : _additionalForceConditionPairs) {
      if (pair.condition->evaluate(context)) return &pair;
    }
    return nullptr;
  }

  ContextKey _directionKey = ContextNamespace::KEY_DIRECTION;
  const Condition* _condition = nullptr;
  float _impulseForce = 50;
  std::vector<ForceConditionPair> _additionalForceConditionPairs;
};
const engine::Registered<ApplyImpulseAction> registered{"ApplyImpulseAction"};

}  // namespace
}  // namespace N_game
