#include "board/BoardActor.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/actions/ActorAction.h"

namespace N_game {
namespace {

// Keeps the actor from using abilities, until it is cleared.
class BlockAbilityUseAction final : public ActorAction {
 public:
  static void describe(engine::Describe<BlockAbilityUseAction>& type) {
    type.base<ActorAction>()
        .field("clearBlockage", &BlockAbilityUseAction::_clearBlockage)
        .field("interruptAbilities", &BlockAbilityUseAction::_interruptAbilities);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    AbilityCaster* caster = roles.target.abilityCaster();
    if (caster) caster->setCastingBlocked(!_clearBlockage, !_clearBlockage && _interruptAbilities);
  }

  bool _clearBlockage = false;
  bool _interruptAbilities = false;  // those under way, too
};
const engine::Registered<BlockAbilityUseAction> registered{"BlockAbilityUseAction"};

}  // namespace
}  // namespace N_game
