#include "app/events/GameEventDispatcher.h"
#include "heroes/abilities/Ability.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Says that an ability has done what it is there for. Challenges count that.
class AbilityCompleteAction final : public Action {
 public:
  static void describe(engine::Describe<AbilityCompleteAction>& type) {
    type.base<Action>().required("ability", &AbilityCompleteAction::_ability);
  }
  void trigger(BoardEventContext&) const override {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityComplete, _ability);
  }

 private:
  const Ability* _ability = nullptr;
};
const engine::Registered<AbilityCompleteAction> registered{"AbilityCompleteAction"};

}  // namespace
}  // namespace N_game
