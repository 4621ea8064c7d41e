#include <cmath>
#include <utility>

#include "engine/data/Describe.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Mirrors what is drawn looking to the right whenever its object moves to the left, such as on a
// circle, where a rider keeps its direction and yet comes back.
class FacesItsWay final : public engine::Component {
 public:
  static void describe(engine::Describe<FacesItsWay>& type) {
    type.base<engine::Component>().required("mirrored", &FacesItsWay::_mirrored);
  }

 protected:
  void onStart() override { _lastX = object().worldPosition().x; }
  void onLateFrame(float) override {
    const float x = object().worldPosition().x;
    const float way = x - std::exchange(_lastX, x);
    if (way == 0 || !_mirrored) return;
    const engine::Vec3 scale = _mirrored->scale();
    _mirrored->setScale({std::copysign(scale.x, way), scale.y, scale.z});
  }

 private:
  engine::Ref<engine::SceneObject> _mirrored;
  float _lastX = 0;
};
const engine::Registered<FacesItsWay> registered{"FacesItsWay"};

}  // namespace
}  // namespace N_game
