#include "app/events/OpenMenus.h"
#include "engine/animation/Animator.h"

namespace N_game {
namespace {

// Makes room for whoever talks: its animator is told by "Away".
class LeavesForTalk final : public engine::Component {
 public:
  static void describe(engine::Describe<LeavesForTalk>& type) {
    type.base<engine::Component>().required("animator", &LeavesForTalk::_animator);
  }

 protected:
  void onFrame(float) override { _animator->setBool("Away", OpenMenus::isAny(Menu::Talk)); }

 private:
  engine::Ref<engine::Animator> _animator;
};
const engine::Registered<LeavesForTalk> registered{"LeavesForTalk"};

}  // namespace
}  // namespace N_game
