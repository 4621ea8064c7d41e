#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "engine/animation/Animator.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

// What hurts the hero shakes the hero's panel.
class UIHeroPanelHitShaker final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroPanelHitShaker>& type) {
    type.base<engine::Component>().required("animator", &UIHeroPanelHitShaker::_animator);
  }

 protected:
  void onCreated() override {
    using Self = UIHeroPanelHitShaker;
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    const bool isHurt = change.delta < 0 && change.target && change.target->hero();
    if (isHurt && !GameParams::disableSidePanelShakeOnHit()) _animator->setTrigger("Hit");
  }

  engine::Ref<engine::Animator> _animator;
  Subscriptions _events;
};
const engine::Registered<UIHeroPanelHitShaker> registered{"UIHeroPanelHitShaker"};

}  // namespace
}  // namespace N_game
