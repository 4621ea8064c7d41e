#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroModel.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Below a disguise the animator is switched off. It takes the trigger all the same, and shows it
// afterwards.
void setTriggerBelow(const engine::SceneObject& object, const std::string& trigger) {
  auto* animator = object.getInChildren<engine::Animator>();
  if (!animator) animator = object.getInChildren<engine::Animator>(true);
  if (animator) animator->setTrigger(trigger);
}

// Makes the target's looks do something.
class SetAnimationTriggerAction final : public Action {
 public:
  static void describe(engine::Describe<SetAnimationTriggerAction>& type) {
    using Self = SetAnimationTriggerAction;
    type.base<Action>()
        .field("targetActorKey", &Self::_targetActorKey)
        .field("triggerName", &Self::_triggerName)
        .field("boolName", &Self::_boolName)
        .field("boolValue", &Self::_boolValue)
        .field("pegAnimationType", &Self::_pegAnimationType)
        .field("overrideHeroWindupOff", &Self::_overrideHeroWindupOff)
        .field("overrideHeroWindupOn", &Self::_overrideHeroWindupOn);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* actor = context.getActor(_targetActorKey);
    if (!actor) {
      const auto* object = context.getObject<engine::SceneObject>(_targetActorKey);
      if (object) setTriggerBelow(*object, _triggerName);
    } else if (actor->hero()) {
      animateHero(*actor);
    } else if (!_triggerName.empty()) {
      setTriggerBelow(actor->object(), _triggerName);
    } else if (actor->peg() && actor->peg()->model()) {
      actor->peg()->model()->playAnimation(_pegAnimationType);
    }
  }

 private:
  bool isForPegs() const {
    return _triggerName.empty() && _pegAnimationType != E_PegAnimationType::INVALID;
  }

  void animateHero(const BoardActor& actor) const {
    auto* model = actor.object().getInChildren<HeroModel>();
    if (!model) return;
    if (!isForPegs()) {
      if (!_triggerName.empty()) model->setAnimatorTriggerFromAbility(_triggerName);
      if (_overrideHeroWindupOff) {
        model->setWindup(false);
      } else if (_overrideHeroWindupOn) {
        model->setWindup(true);
      }
    }
    if (!_boolName.empty()) model->setAnimatorBool(_boolName, _boolValue);
  }

  ContextKey _targetActorKey = ContextNamespace::KEY_TARGET;
  std::string _triggerName;
  std::string _boolName;  // of a hero
  bool _boolValue = false;
  E_PegAnimationType _pegAnimationType = E_PegAnimationType::INVALID;  // without a trigger's name
  bool _overrideHeroWindupOff = false;
  bool _overrideHeroWindupOn = false;
};
const engine::Registered<SetAnimationTriggerAction> registered{"SetAnimationTriggerAction"};

}  // namespace
}  // namespace N_game
