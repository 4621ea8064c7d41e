#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroState.h"
#include "hud/hero/UIHeroResourceBar.h"

namespace N_game {
namespace {

// Warns while there is little left in the bar beside this.
class UIHeroResourceBarThreatEffect final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroResourceBarThreatEffect>& type) {
    using Self = UIHeroResourceBarThreatEffect;
    type.base<engine::Component>()
        .required("animator", &Self::_animator)
        .required("resourceThreshold", &Self::_resourceThreshold)
        .required("threatParameter", &Self::_threatParameter);
  }

 protected:
  void onEnabled() override {
    using Self = UIHeroResourceBarThreatEffect;
    using Event = E_GameEvent;
    const auto* bar = object().get<UIHeroResourceBar>();
    if (bar && bar->type() == UIHeroResourceBar::E_Type::ET_Health) {
      _events.join<&Self::onHeroHealthModified>(Event::EGE_ActorHealthModified, this);
    } else if (bar && bar->type() == UIHeroResourceBar::E_Type::ET_Mana) {
      _events.join<&Self::onHeroManaModified>(Event::EGE_ActorManaModified, this);
    }
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onHeroHealthModified() {
    const HeroState* hero = ObjectMan::getHeroState();
    if (hero) onChange(hero->health(), hero->maxHealth());
  }
  void onHeroManaModified() {
    const HeroState* hero = ObjectMan::getHeroState();
    if (hero) onChange(hero->mana(), hero->maxMana());
  }
  void onChange(float value, float most) {
    _animator->setBool(_threatParameter, value <= _resourceThreshold * most);
  }

  engine::Ref<engine::Animator> _animator;
  float _resourceThreshold = 0;  // a part of the whole
  std::string _threatParameter;
  Subscriptions _events;
};
const engine::Registered<UIHeroResourceBarThreatEffect> registered{"UIHeroResourceBarThreatEffect"};

}  // namespace
}  // namespace N_game
