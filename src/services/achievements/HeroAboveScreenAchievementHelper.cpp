#include "board/ObjectMan.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroBase.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {
namespace {

// Sits on the hero, and gives an achievement when he stays above the picture for long.
class HeroAboveScreenAchievementHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<HeroAboveScreenAchievementHelper>& type) {
    using Self = HeroAboveScreenAchievementHelper;
    type.base<Component>()
        .required("timeAboveScreenRequired", &Self::_timeAboveScreenRequired)
        .required("yPositionConsideredAboveScreen", &Self::_yPositionConsideredAboveScreen);
  }

 protected:
  void onFrame(float dt) override {
    const HeroBase* hero = ObjectMan::getHeroBase();
    const bool isAbove = object().worldPosition().y > _yPositionConsideredAboveScreen;
    _timer = isAbove && hero && hero->isActive() ? _timer + dt : 0;
    if (_timer > _timeAboveScreenRequired) GameAchievements::onAboveScreenTimerReached();
  }

 private:
  float _timeAboveScreenRequired = 0;  // in seconds
  float _yPositionConsideredAboveScreen = 0;
  float _timer = 0;
};
const engine::Registered<HeroAboveScreenAchievementHelper> registered{
    "HeroAboveScreenAchievementHelper"};

}  // namespace
}  // namespace N_game
