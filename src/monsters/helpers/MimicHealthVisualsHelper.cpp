#include "engine/animation/Animator.h"

namespace N_game {
namespace {

// Shows on a monster's own buttons how often it was hurt.
class MimicHealthVisualsHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<MimicHealthVisualsHelper>& type) {
    using Self = MimicHealthVisualsHelper;
    type.base<engine::Component>()
        .required("healthNubbinAnimators", &Self::_healthNubbinAnimators)
        .method("countHit", &Self::countHit);
  }

  void countHit() {
    if (_hitCount >= _healthNubbinAnimators.size()) return;
    _healthNubbinAnimators[_hitCount++]->setBool("Hurt", true);
  }

 private:
  std::vector<engine::Ref<engine::Animator>> _healthNubbinAnimators;
  std::size_t _hitCount = 0;
};

const engine::Registered<MimicHealthVisualsHelper> registered{"MimicHealthVisualsHelper"};

}  // namespace
}  // namespace N_game
