#include "board/BoardActor.h"
#include "board/events/ContextNamespace.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/abilities/MonsterAbilityInstance.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

// Asks a monster for one of its abilities. It comes when the monster can.
class RequestAbilityAction final : public ActorAction {
 public:
  RequestAbilityAction() : ActorAction(ContextNamespace::KEY_SELF) {}

  static void describe(engine::Describe<RequestAbilityAction>& type) {
    type.base<ActorAction>()
        .field("ignoreIfAbilityAlreadyActive", &RequestAbilityAction::_ignoreIfAbilityAlreadyActive)
        .field("abilityIndex", &RequestAbilityAction::_abilityIndex);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    const AbilityCaster* caster = roles.target.abilityCaster();
    if (!caster || _abilityIndex < 0 || _abilityIndex >= caster->slotCount()) return;
    auto* ability = dynamic_cast<MonsterAbilityInstance*>(caster->getAbility(_abilityIndex));
    if (!ability || (_ignoreIfAbilityAlreadyActive && ability->isActive())) return;
    ability->requestAbilityUse();
  }

  bool _ignoreIfAbilityAlreadyActive = false;
  int _abilityIndex = 0;
};
const engine::Registered<RequestAbilityAction> registered{"RequestAbilityAction"};

}  // namespace
}  // namespace N_game
