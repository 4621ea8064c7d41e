#include "app/events/GameEventDispatcher.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// How many hits defeated pegs bear from now on, until it is reset.
class OverrideHitsToClearPegsAction final : public Action {
 public:
  static void describe(engine::Describe<OverrideHitsToClearPegsAction>& type) {
    using Self = OverrideHitsToClearPegsAction;
    type.base<Action>().field("hitsToClear", &Self::_hitsToClear).field("reset", &Self::_reset);
  }

  void trigger(BoardEventContext&) const override {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_OverrideHitsToRemovePegs,
                                   _reset ? -1 : _hitsToClear);
  }

 private:
  int _hitsToClear = 0;
  bool _reset = false;
};
const engine::Registered<OverrideHitsToClearPegsAction> registered{"OverrideHitsToClearPegsAction"};

}  // namespace
}  // namespace N_game
