#include "app/events/GameEventDispatcher.h"
#include "board/events/BoardEventContext.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Tells the whole game. The event carries all that is known of the board's event.
class FireEventAction final : public Action {
 public:
  static void describe(engine::Describe<FireEventAction>& type) {
    type.base<Action>().required("gameEvent", &FireEventAction::_gameEvent);
  }
  void trigger(BoardEventContext& context) const override {
    GameEventDispatcher::fireEvent(_gameEvent, context);
  }

 private:
  E_GameEvent _gameEvent = E_GameEvent::EGE_INVALID;
};
const engine::Registered<FireEventAction> registered{"FireEventAction"};

}  // namespace
}  // namespace N_game
