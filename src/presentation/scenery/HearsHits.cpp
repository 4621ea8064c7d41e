/*
 * Listens for changes of health while enabled and passes them on through `_onHit` when the target
 * is a monster peg that lost enough at once. Losses aren't added up: two small ones don't make a
 * big one.
 */
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/data/Calls.h"

namespace N_game {
namespace {

// Tells others on the stage when one hit costs a monster so much of its health.
class HearsHits final : public engine::Component {
 public:
  static void describe(engine::Describe<HearsHits>& type) {
    type.base<engine::Component>()
        .field("leastPercent", &HearsHits::_leastPercent)
        .field("onHit", &HearsHits::_onHit);
  }

 protected:
  void onEnabled() override {
    _events.join<&HearsHits::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    // A change without a target, or to something that is no peg, ends up as null and is ignored.
    const PegState* peg = change.target ? change.target->peg() : nullptr;
    const float lost = change.prevHealthPercent - change.finalHealthPercent;
    // The test for a loss above 0 keeps healing out even when `_leastPercent` is 0. A loss of
    // exactly `_leastPercent` counts.
    if (peg && peg->isMonster() && lost > 0 && lost >= _leastPercent) _onHit();
  }

  // Authored
  float _leastPercent = 0;
  engine::Calls<> _onHit;

  // Running
  Subscriptions _events;
};
const engine::Registered<HearsHits> registered{"HearsHits"};

}  // namespace
}  // namespace N_game
