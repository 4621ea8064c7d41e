#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "engine/objects/Template.h"
#include "hud/hero/UIHeroResourceBar.h"
#include "presentation/effects/ParticleMan.h"

namespace N_game {
namespace {

// Gains and losses of health or mana burst out of the bar beside this.
class UIHeroResourceBarModifiedEffect final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroResourceBarModifiedEffect>& type) {
    using Self = UIHeroResourceBarModifiedEffect;
    type.base<engine::Component>()
        .field("negativeChangeEffects", &Self::_negativeChangeEffects)
        .field("positiveChangeEffects", &Self::_positiveChangeEffects);
  }

 protected:
  void onEnabled() override {
    using Self = UIHeroResourceBarModifiedEffect;
    using Event = E_GameEvent;
    const auto* bar = object().get<UIHeroResourceBar>();
    if (bar && bar->type() == UIHeroResourceBar::E_Type::ET_Health) {
      _events.join<&Self::onActorHealthModified>(Event::EGE_ActorHealthModified, this);
    } else if (bar && bar->type() == UIHeroResourceBar::E_Type::ET_Mana) {
      _events.join<&Self::onActorManaModified>(Event::EGE_ActorManaModified, this);
    }
  }
  void onDisabled() override { _events.leave(); }

 private:
  struct EffectInfo {
    static void describe(engine::Describe<EffectInfo>& type) {
      type.required("prefab", &EffectInfo::prefab).required("anchor", &EffectInfo::anchor);
    }
    const engine::Template* prefab = nullptr;
    engine::Ref<engine::SceneObject> anchor;
  };

  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (change.target && change.target->hero()) onChange(change.delta);
  }
  void onActorManaModified(const ActorManaModifiedData& change) {
    if (change.target && change.target->hero()) onChange(change.delta);
  }

  void onChange(float delta) {
    const ParticleMan* particles = ParticleMan::singleton();
    if (!particles) return;
    for (const EffectInfo& effect : delta > 0 ? _positiveChangeEffects : _negativeChangeEffects) {
      particles->spawnVfx(*effect.prefab, effect.anchor->worldPosition())
          .setLayerOfAll(effect.anchor->layer());
    }
  }

  std::vector<EffectInfo> _negativeChangeEffects, _positiveChangeEffects;
  Subscriptions _events;
};
const engine::Registered<UIHeroResourceBarModifiedEffect> registered{
    "UIHeroResourceBarModifiedEffect"};

}  // namespace
}  // namespace N_game
