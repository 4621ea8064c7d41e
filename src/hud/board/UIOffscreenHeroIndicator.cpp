#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "heroes/HeroBase.h"

namespace N_game {
namespace {

// Shows at the upper edge where the hero is while it flies above the board.
class UIOffscreenHeroIndicator final : public engine::Component {
 public:
  static void describe(engine::Describe<UIOffscreenHeroIndicator>& type) {
    type.base<engine::Component>()
        .required("yAxisThreshold", &UIOffscreenHeroIndicator::_yAxisThreshold)
        .required("icon", &UIOffscreenHeroIndicator::_icon);
  }

 protected:
  void onEnabled() override {
    _wasHeroCreated = false;
    _icon->setActive(false);
    _events.join<&UIOffscreenHeroIndicator::onHeroCreated>(E_GameEvent::EGE_HeroCreated, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float) override {
    const HeroBase* hero = _wasHeroCreated ? ObjectMan::getHeroBase() : nullptr;
    const engine::Vec3 place = hero ? hero->object().worldPosition() : engine::Vec3(0);
    const bool isAbove = hero && hero->isActive() && place.y > _yAxisThreshold;
    if (isAbove) {
      const engine::Vec3 before = _icon->worldPosition();
      _icon->setWorldPosition({place.x, before.y, before.z});
    }
    _icon->setActive(isAbove);
  }

 private:
  void onHeroCreated() { _wasHeroCreated = true; }

  float _yAxisThreshold = 0;
  engine::Ref<engine::SceneObject> _icon;
  bool _wasHeroCreated = false;
  Subscriptions _events;
};
const engine::Registered<UIOffscreenHeroIndicator> registered{"UIOffscreenHeroIndicator"};

}  // namespace
}  // namespace N_game
