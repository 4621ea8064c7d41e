#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "hud/hero/UIHeroModel.h"

namespace N_game {
namespace {

// Once the last monster is down, the hero draws all colours behind it until the next round.
class HeroFinaleRainbowController final : public engine::Component {
 public:
  using Self = HeroFinaleRainbowController;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("rainbowGo", &Self::_rainbowGo);
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    _events.join<&Self::onFinaleStarted>(Event::EGE_FinaleStarted, this);
    _events.join<&Self::onHeroReachedFloor>(Event::EGE_HeroReachedFloor, this);
    _events.join<&Self::onHeroLaunchCompleted>(Event::EGE_HeroLaunchCompleted, this);
    _events.join<&Self::onRoundBeginning>(Event::EGE_RoundBeginning, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onFinaleStarted() {
    if (!_isHeroWaitingToLaunch) spawn();
    _isRainbowTime = true;
  }
  void onHeroReachedFloor() { _isHeroWaitingToLaunch = true; }
  void onHeroLaunchCompleted() {
    _isHeroWaitingToLaunch = false;
    if (_isRainbowTime) spawn();
  }
  void onRoundBeginning() {
    if (_rainbowTrailGO) _rainbowTrailGO->destroy();
    _isRainbowTime = false;
  }
  void spawn() {
    if (_rainbowTrailGO || object().getInParents<UIHeroModel>()) return;
    _rainbowTrailGO = &engine::current().instantiate(*_rainbowGo, &object());
  }

  const engine::Template* _rainbowGo = nullptr;
  bool _isHeroWaitingToLaunch = true;
  bool _isRainbowTime = false;
  engine::Ref<engine::SceneObject> _rainbowTrailGO;
  Subscriptions _events;
};
const engine::Registered<HeroFinaleRainbowController> registered{"HeroFinaleRainbowController"};

}  // namespace
}  // namespace N_game
