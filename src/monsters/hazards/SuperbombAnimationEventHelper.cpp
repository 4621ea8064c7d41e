#include "monsters/hazards/SuperbombController.h"

namespace N_game {
namespace {

// Tells the bomb from within its animation that the gold is to go up.
class SuperbombAnimationEventHelper final : public engine::Component {
 public:
  using Self = SuperbombAnimationEventHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("bombController", &Self::_bombController)
        .method("triggerGoldPotExplosion", &Self::triggerGoldPotExplosion);
  }

 private:
  void triggerGoldPotExplosion() {
    if (_bombController) _bombController->explodeGoldPots();
  }

  engine::Ref<SuperbombController> _bombController;
};
const engine::Registered<SuperbombAnimationEventHelper> registered{"SuperbombAnimationEventHelper"};

}  // namespace
}  // namespace N_game
