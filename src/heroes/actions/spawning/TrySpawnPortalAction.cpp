#include "app/events/GameEventDispatcher.h"
#include "engine/data/Describe.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Asks for one of the hero's two portals: "portal_start" or "portal_end".
class TrySpawnPortalAction final : public Action {
 public:
  static void describe(engine::Describe<TrySpawnPortalAction>& type) {
    type.base<Action>().required("portalKey", &TrySpawnPortalAction::portalKey);
  }

  void trigger(BoardEventContext&) const override {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityPortalRequested, portalKey);
  }

 private:
  std::string portalKey;
};
const engine::Registered<TrySpawnPortalAction> registered{"TrySpawnPortalAction"};

}  // namespace
}  // namespace N_game
