#include "board/BoardActor.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

class InterruptAbilityAction final : public ActorAction {
 public:
  static void describe(engine::Describe<InterruptAbilityAction>& type) {
    type.base<ActorAction>().required("abilityToInterrupt",
                                      &InterruptAbilityAction::_abilityToInterrupt);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    if (AbilityCaster* caster = roles.target.abilityCaster())
      caster->interrupt(_abilityToInterrupt);
  }

  const Ability* _abilityToInterrupt = nullptr;
};
const engine::Registered<InterruptAbilityAction> registered{"InterruptAbilityAction"};

}  // namespace
}  // namespace N_game
