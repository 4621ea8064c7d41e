#include "board/pegs/PegModel.h"
#include "engine/animation/AnimationClip.h"

namespace N_game {
namespace {

// Lets one part of a model reel by itself when it is the part that was hit.
class PegSceneObjectSpecificAnimation final : public engine::Component {
 public:
  static void describe(engine::Describe<PegSceneObjectSpecificAnimation>& type) {
    using Self = PegSceneObjectSpecificAnimation;
    type.base<engine::Component>()
        .required("hitAnimationClip", &Self::_hitAnimationClip)
        .field("hitToIdleAnimationClip", &Self::_hitToIdleAnimationClip)
        .check<&Self::check>();
  }

 protected:
  void onStart() override {
    object().getInParents<PegModel>()->registerSceneObjectSpecificHitAnimations(
        object(), _hitAnimationClip, _hitToIdleAnimationClip);
  }

 private:
  void check(const engine::Value& where) const {
    if (!object().getInParents<PegModel>()) where.fail("there is no PegModel above it");
  }

  PegModel::Clip _hitAnimationClip = nullptr;
  PegModel::Clip _hitToIdleAnimationClip = nullptr;
};
const engine::Registered<PegSceneObjectSpecificAnimation> registered{
    "PegSceneObjectSpecificAnimation"};

}  // namespace
}  // namespace N_game
