#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/data/Calls.h"
#include "heroes/abilities/AbilityEvents.h"
#include "hud/hero/UIHeroResourceBar.h"

namespace N_game {
namespace {

// Points to the bar that holds too little for a skill.
class UIResourceBarPulseController final : public engine::Component {
 public:
  static void describe(engine::Describe<UIResourceBarPulseController>& type) {
    using Self = UIResourceBarPulseController;
    type.base<engine::Component>()
        .required("pulseEvent", &Self::_pulseEvent)
        .required("owner", &Self::_owner);
  }

 protected:
  void onEnabled() override {
    using Self = UIResourceBarPulseController;
    _events.join<&Self::onAbilityFailed>(E_GameEvent::EGE_AbilityUseFailed, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onAbilityFailed(const AbilityUseFailedData& failure) {
    using Reason = AbilityUseFailedData::E_Reason;
    const bool isOfHealth = failure.reason == Reason::InsufficientHealth;
    const auto lacking =
        isOfHealth ? UIHeroResourceBar::E_Type::ET_Health : UIHeroResourceBar::E_Type::ET_Mana;
    if (_owner->type() == lacking) _pulseEvent();
  }

  engine::Calls<> _pulseEvent;
  engine::Ref<UIHeroResourceBar> _owner;
  Subscriptions _events;
};
const engine::Registered<UIResourceBarPulseController> registered{"UIResourceBarPulseController"};

}  // namespace
}  // namespace N_game
