#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "presentation/feel/HeroHurt.h"

namespace N_game {
namespace {

// The whole screen winces with the hero.
class DamageScreenEffect final : public engine::Component {
 public:
  static void describe(engine::Describe<DamageScreenEffect>& type) {
    using Self = DamageScreenEffect;
    type.base<engine::Component>()
        .required("animator", &Self::_animator)
        .required("animationStateName", &Self::_animationStateName)
        .required("animationStateNamePoison", &Self::_animationStateNamePoison)
        .required("animationStateNameShock", &Self::_animationStateNameShock);
  }

  void triggerScreenEffect(E_DamageType damageType) {
    _animator->object().setActive(true);
    _animator->play(damageType == E_DamageType::Poison  ? _animationStateNamePoison
                    : damageType == E_DamageType::Shock ? _animationStateNameShock
                                                        : _animationStateName,
                    0);
  }

 protected:
  void onEnabled() override {
    using Self = DamageScreenEffect;
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (hurtsHero(change)) triggerScreenEffect(change.damageType);
  }

  engine::Ref<engine::Animator> _animator;
  std::string _animationStateName, _animationStateNamePoison, _animationStateNameShock;
  Subscriptions _events;
};
const engine::Registered<DamageScreenEffect> registered{"DamageScreenEffect"};

}  // namespace
}  // namespace N_game
