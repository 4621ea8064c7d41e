#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Random.h"
#include "heroes/HeroEvents.h"
#include "hud/frame/PanelPlace.h"
#include "hud/hero/UIHeroResourceBar.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

using engine::Vec3;

// What the hero gains flies from where it was found into the bar beside this.
class UIHeroResourceBarFlyFromWorldEffect final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroResourceBarFlyFromWorldEffect>& type) {
    using Self = UIHeroResourceBarFlyFromWorldEffect;
    type.base<engine::Component>()
        .required("destinationAnchor", &Self::_destinationAnchor)
        .field("angleVariation", &Self::_angleVariation)
        .required("resourceFlyToBarParticles", &Self::_resourceFlyToBarParticles)
        .required("resourceFlyToBarSpeed", &Self::_resourceFlyToBarSpeed);
  }

 protected:
  void onEnabled() override {
    using Self = UIHeroResourceBarFlyFromWorldEffect;
    const auto* bar = object().get<UIHeroResourceBar>();
    if (!bar) return;
    switch (bar->type()) {
      case UIHeroResourceBar::E_Type::ET_Health:
        return _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified,
                                                          this);
      case UIHeroResourceBar::E_Type::ET_Mana:
        return _events.join<&Self::onActorManaModified>(E_GameEvent::EGE_ActorManaModified, this);
      case UIHeroResourceBar::E_Type::ET_XP:
        return _events.join<&Self::onHeroXPModified>(E_GameEvent::EGE_HeroXpModified, this);
    }
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    for (FlyToBarParticleInfo& info : _resourceFlyToBarPSInfos) {
      if (!info.gameObject) continue;
      info.timer += _resourceFlyToBarSpeed * time;
      const float t = info.timer, rest = 1 - t;
      info.gameObject->setWorldPosition(rest * rest * info.startPosition +
                                        2 * t * rest * info.controlPosition +
                                        t * t * _destinationAnchor->worldPosition());
    }
    std::erase_if(_resourceFlyToBarPSInfos,
                  [](const auto& info) { return !info.gameObject || info.timer >= 1; });
  }

 private:
  struct FlyToBarParticleInfo {
    engine::Ref<engine::SceneObject> gameObject;
    float timer = 0;  // 1: it is there
    Vec3 startPosition{0}, controlPosition{0};
  };

  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (change.delta <= 0 || !change.target || !change.target->hero()) return;
    const bool isFromThere = change.reason == E_HealthModificationReason::Impact;
    spawnParticles(isFromThere ? change.source.get() : nullptr);
  }

  void onActorManaModified(const ActorManaModifiedData& change) {
    using Reason = E_ManaModificationReason;
    const bool isGain = change.delta > 0 && change.target && change.target->hero();
    if (!isGain || !change.source) return;
    const bool isFromThere = change.reason == Reason::Impact || change.reason == Reason::AbilityUse;
    spawnParticles(isFromThere ? change.source.get() : nullptr);
  }

  void onHeroXPModified(const HeroXpModifiedData& change) {
    if (change.delta <= 0) return;
    const PegState* peg =
        change.source == E_Source::ES_Peg ? ObjectMan::getPeg(change.pegIndex) : nullptr;
    spawnParticles(peg ? peg->boardActor() : nullptr);
  }

  void spawnParticles(const BoardActor* source) {  // none: from the hero
    if (!source) source = ObjectMan::getHeroActor();
    if (!source || GameParams::disableResourceBarParticles()) return;
    engine::SceneObject& copy =
        engine::current().instantiate(*_resourceFlyToBarParticles, &object());
    copy.setLayerOfAll(object().layer());
    const Vec3 start = placeOnPanels(source->object().worldPosition(), object());
    const Vec3 way = (_destinationAnchor->worldPosition() - start) * 0.5f - start;
    const float angle = engine::services().random.range(-_angleVariation, _angleVariation);
    copy.setWorldPosition(start);
    _resourceFlyToBarPSInfos.push_back({.gameObject = &copy,
                                        .startPosition = start,
                                        .controlPosition = start + engine::turned(angle) * way});
  }

  // Authored
  engine::Ref<engine::SceneObject> _destinationAnchor;
  float _angleVariation = 40;  // degrees, to either side
  const engine::Template* _resourceFlyToBarParticles = nullptr;
  float _resourceFlyToBarSpeed = 1;  // ways a second

  // Running
  std::vector<FlyToBarParticleInfo> _resourceFlyToBarPSInfos;
  Subscriptions _events;
};
const engine::Registered<UIHeroResourceBarFlyFromWorldEffect> registered{
    "UIHeroResourceBarFlyFromWorldEffect"};

}  // namespace
}  // namespace N_game
