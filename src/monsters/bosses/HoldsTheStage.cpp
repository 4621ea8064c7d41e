#include "app/events/OpenMenus.h"
#include "engine/animation/AnimationPlayer.h"

namespace N_game {
namespace {

// As long as its clip plays, the panels make room.
class HoldsTheStage final : public engine::Component {
 public:
  static void describe(engine::Describe<HoldsTheStage>& type) {
    type.base<engine::Component>().required("animation", &HoldsTheStage::_animation);
  }

 protected:
  void onEnabled() override { _seen.open(Menu::Fall); }
  void onDisabled() override { _seen.close(); }
  void onFrame(float) override {
    if (!_animation->isPlaying()) _seen.close();
  }

 private:
  engine::Ref<engine::AnimationPlayer> _animation;
  OpenMenus::Entry _seen;
};
const engine::Registered<HoldsTheStage> registered{"HoldsTheStage"};

}  // namespace
}  // namespace N_game
