#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/data/Calls.h"

namespace N_game {
namespace {

using Reason = E_HealthModificationReason;

// Lets a shot's hits on monsters be felt, the heavy ones more. What takes health slowly isn't.
class MonsterHitHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<MonsterHitHelper>& type) {
    type.base<engine::Component>()
        .field("heavyPercent", &MonsterHitHelper::_heavyPercent)
        .field("onHit", &MonsterHitHelper::_onHit)
        .field("onHeavyHit", &MonsterHitHelper::_onHeavyHit);
  }

 protected:
  void onEnabled() override {
    _events.join<&MonsterHitHelper::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified,
                                                           this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    const PegState* peg = change.target ? change.target->peg() : nullptr;
    const bool isHit = change.reason == Reason::Impact || change.reason == Reason::Ability;
    if (!peg || !peg->isMonster() || change.delta >= 0 || !isHit) return;
    _onHit();
    if (change.prevHealthPercent - change.finalHealthPercent >= _heavyPercent) _onHeavyHit();
  }

  // Authored
  float _heavyPercent = 35;  // of all its health
  engine::Calls<> _onHit, _onHeavyHit;

  // Running
  Subscriptions _events;
};
const engine::Registered<MonsterHitHelper> registered{"MonsterHitHelper"};

}  // namespace
}  // namespace N_game
