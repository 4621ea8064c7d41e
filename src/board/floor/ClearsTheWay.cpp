#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"

namespace N_game {
namespace {

// Once the last monster has fallen, all that was beaten leaves the board before its turn, so that
// aim decides which prize it is.
class ClearsTheWay final : public engine::Component {
 public:
  using Self = ClearsTheWay;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("delay", &Self::_delay);
  }

 protected:
  void onEnabled() override { _events.join<&Self::begin>(E_GameEvent::EGE_FinaleStarted, this); }
  void onDisabled() override { _events.leave(); }

 private:
  void begin() { start(clear()); }

  engine::Routine clear() {
    co_await engine::seconds(_delay);
    co_await OpenMenus::allClosed(Menu::Fall);  // an elite takes longer than others
    std::vector<PegRemovedData> beaten;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (peg->isAlive() || peg->isBoss() || !peg->getIsActive()) continue;
      beaten.push_back({.pegIndex = peg->index(), .position = peg->object().worldPosition()});
    }
    for (const PegRemovedData& one : beaten) {
      GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegRemoved, one);
    }
  }

  float _delay = 0;  // seconds, in which the last one is seen to fall
  Subscriptions _events;
};
const engine::Registered<ClearsTheWay> registered{"ClearsTheWay"};

}  // namespace
}  // namespace N_game
