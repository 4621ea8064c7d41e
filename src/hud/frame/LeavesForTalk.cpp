#include "app/events/OpenMenus.h"
#include "engine/animation/Animator.h"
#include "menus/front/Transition.h"

namespace N_game {
namespace {

// Makes room for whoever talks or comes onto the stage, and for the curtain that closes: its
// animator is told by "Away".
class LeavesForTalk final : public engine::Component {
 public:
  static void describe(engine::Describe<LeavesForTalk>& type) {
    type.base<engine::Component>()
        .required("animator", &LeavesForTalk::_animator)
        .field("staysForTalk", &LeavesForTalk::_staysForTalk);
  }

 protected:
  void onFrame(float) override {
    const Transition* curtain = Transition::singleton();
    if (curtain && curtain->state() != Transition::E_State::Closed) {
      _hasMadeRoomForCurtain = curtain->state() == Transition::E_State::Closing;
    }
    const bool isTalk = OpenMenus::isAny(Menu::Talk);
    const bool makesRoom = isTalk ? !_staysForTalk : OpenMenus::isAny(Menu::Entrance | Menu::Fall);
    _animator->setBool("Away", makesRoom || _hasMadeRoomForCurtain);
  }

 private:
  engine::Ref<engine::Animator> _animator;
  bool _staysForTalk = false;
  bool _hasMadeRoomForCurtain = false;  // and stays away once it is closed
};
const engine::Registered<LeavesForTalk> registered{"LeavesForTalk"};

}  // namespace
}  // namespace N_game
