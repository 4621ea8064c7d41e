#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"

namespace N_game {
namespace {

// A new level makes a bar leap.
class UIHeroResourceBarLevelUpEffect final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroResourceBarLevelUpEffect>& type) {
    using Self = UIHeroResourceBarLevelUpEffect;
    type.base<engine::Component>()
        .required("levelUpPulseAnimator", &Self::_levelUpPulseAnimator)
        .required("triggerName", &Self::_triggerName);
  }

 protected:
  void onCreated() override {
    using Self = UIHeroResourceBarLevelUpEffect;
    _events.join<&Self::onHeroLevelModified>(E_GameEvent::EGE_HeroLevelModified, this);
  }

 private:
  void onHeroLevelModified() { _levelUpPulseAnimator->setTrigger(_triggerName); }

  engine::Ref<engine::Animator> _levelUpPulseAnimator;
  std::string _triggerName;
  Subscriptions _events;
};
const engine::Registered<UIHeroResourceBarLevelUpEffect> registered{
    "UIHeroResourceBarLevelUpEffect"};

}  // namespace
}  // namespace N_game
