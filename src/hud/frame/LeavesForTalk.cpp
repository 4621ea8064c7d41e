#include "app/events/OpenMenus.h"
#include "engine/animation/Animator.h"

namespace N_game {
namespace {

// Makes room for whoever talks or comes onto the stage: its animator is told by "Away".
class LeavesForTalk final : public engine::Component {
 public:
  static void describe(engine::Describe<LeavesForTalk>& type) {
    type.base<engine::Component>()
        .required("animator", &LeavesForTalk::_animator)
        .field("staysForTalk", &LeavesForTalk::_staysForTalk);
  }

 protected:
  void onFrame(float) override {
    const bool isTalk = OpenMenus::isAny(Menu::Talk);
    _animator->setBool("Away", isTalk ? !_staysForTalk : OpenMenus::isAny(Menu::Entrance));
  }

 private:
  engine::Ref<engine::Animator> _animator;
  bool _staysForTalk = false;
};
const engine::Registered<LeavesForTalk> registered{"LeavesForTalk"};

}  // namespace
}  // namespace N_game
