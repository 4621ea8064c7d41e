#include "app/events/GameEventDispatcher.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// The player steers the hero for a while, at this speed.
class ControlledMovementOverrideAction final : public Action {
 public:
  static void describe(engine::Describe<ControlledMovementOverrideAction>& type) {
    using Self = ControlledMovementOverrideAction;
    type.base<Action>().field("speed", &Self::_speed).field("reset", &Self::_reset);
  }

  void trigger(BoardEventContext&) const override {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_OverrideMovementControl, _reset ? 0 : _speed);
  }

 private:
  float _speed = 0;
  bool _reset = false;
};
const engine::Registered<ControlledMovementOverrideAction> registered{
    "ControlledMovementOverrideAction"};

}  // namespace
}  // namespace N_game
