#include "engine/animation/Animator.h"

namespace N_game {
namespace {

// Lets the clips of a boss's body move all of its stalks.
class CycloptopusStalkController final : public engine::Component {
 public:
  static void describe(engine::Describe<CycloptopusStalkController>& type) {
    using Self = CycloptopusStalkController;
    type.base<engine::Component>()
        .required("stalkAnimators", &Self::_stalkAnimators)
        .method("setDamagedTrue", &Self::setDamagedTrue)
        .method("setDamagedFalse", &Self::setDamagedFalse)
        .method("triggerIdle", &Self::triggerIdle)
        .method("triggerFlickOut", &Self::triggerFlickOut)
        .method("triggerCurl", &Self::triggerCurl);
  }

 private:
  void setBoolStalks(const std::string& boolId, bool value) {
    for (const auto& stalk : _stalkAnimators) {
      if (stalk) stalk->setBool(boolId, value);
    }
  }
  void triggerStalks(const std::string& triggerId) {
    for (const auto& stalk : _stalkAnimators) {
      if (stalk) stalk->setTrigger(triggerId);
    }
  }

  void setDamagedTrue() { setBoolStalks("IsDamaged", true); }
  void setDamagedFalse() { setBoolStalks("IsDamaged", false); }
  void triggerIdle() { triggerStalks("Idle"); }
  void triggerFlickOut() { triggerStalks("Flick"); }
  void triggerCurl() { triggerStalks("Curl"); }

  std::vector<engine::Ref<engine::Animator>> _stalkAnimators;
};
const engine::Registered<CycloptopusStalkController> registered{"CycloptopusStalkController"};

}  // namespace
}  // namespace N_game
