#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Shows armour as it cracks, and as it falls off. Its clips say when.
class SkeletonArmoredAnimHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<SkeletonArmoredAnimHelper>& type) {
    using Self = SkeletonArmoredAnimHelper;
    type.base<engine::Component>()
        .field("objectsToToggleWhenCracked", &Self::_objectsToToggleWhenCracked)
        .field("frameAnimatorsToToggleWhenCracked", &Self::_frameAnimatorsToToggleWhenCracked)
        .field("objectsToToggleWhenNoArmor", &Self::_objectsToToggleWhenNoArmor)
        .method("setToCrackedState", &Self::setToCrackedState)
        .method("setToNoArmorState", &Self::setToNoArmorState);
  }

  void setToCrackedState() {  // only once
    if (std::exchange(_alreadyCracked, true)) return;
    toggle(_objectsToToggleWhenCracked);
    for (const auto& sprite : _frameAnimatorsToToggleWhenCracked) {
      if (sprite) sprite->setFrame(sprite->frame() + 1);
    }
  }
  void setToNoArmorState() { toggle(_objectsToToggleWhenNoArmor); }

 private:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;

  static void toggle(const Objects& objects) {
    for (const auto& object : objects) {
      if (object) object->setActive(!object->isActive());
    }
  }

  Objects _objectsToToggleWhenCracked;
  std::vector<engine::Ref<engine::SpriteRenderer>> _frameAnimatorsToToggleWhenCracked;
  bool _alreadyCracked = false;
  Objects _objectsToToggleWhenNoArmor;
};

const engine::Registered<SkeletonArmoredAnimHelper> registered{"SkeletonArmoredAnimHelper"};

}  // namespace
}  // namespace N_game
