#include "app/flow/run/RunSnapshot.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroModel.h"
#include "hud/hero/HeroFigure.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// The hero as it came from the board, or from that of the run that has just ended.
class HeroOfTheRun final : public engine::Component {
 public:
  static void describe(engine::Describe<HeroOfTheRun>& type) {
    type.base<engine::Component>().method("play", &HeroOfTheRun::play);
  }

 protected:
  void onStart() override {
    const Profile& profile = *Profile::singleton();
    const PlayerInfoSnapshot run =
        profile.hasActiveRun() ? takeRunSnapshot(false) : profile.lastRunSnapshot();
    HeroModel* model = makeHeroFigure(run.heroType, run.armorIndex, run.weaponIndex, object());
    if (model) _animator = model->object().getInChildren<engine::Animator>(true);
  }

 private:
  void play(const std::string& state) {
    if (_animator) _animator->play(state);
  }

  engine::Ref<engine::Animator> _animator;
};
const engine::Registered<HeroOfTheRun> registered{"HeroOfTheRun"};

}  // namespace
}  // namespace N_game
