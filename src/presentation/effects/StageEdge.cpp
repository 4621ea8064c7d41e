#include "engine/draw/Camera.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

// Puts its object at an edge of the stage, or of the picture if that is nearer: for what comes out
// of the wings or the floor. Along an axis without an edge, it stays or starts in the middle.
class StageEdge final : public engine::Component {
 public:
  static void describe(engine::Describe<StageEdge>& type) {
    type.base<engine::Component>()
        .required("edge", &StageEdge::_edge)
        .field("startsInMiddle", &StageEdge::_startsInMiddle);
  }

 protected:
  void onEnabled() override {
    constexpr float height = 108;  // as much of the board as is seen
    const engine::Vec2 least(SimParams::wallDistance(), SimParams::floorY());
    const engine::Vec2 most(-least.x, height);
    const engine::Camera* camera = engine::Camera::showing(object());
    if (!camera) return;
    const engine::Rect view = camera->view();
    engine::Vec3 place = object().worldPosition();
    const engine::Vec2 middle = (least + most) / 2.0f;
    for (const int axis : {0, 1}) {
      if (_edge[axis] < 0) place[axis] = std::max(least[axis], view.least[axis]);
      if (_edge[axis] > 0) place[axis] = std::min(most[axis], view.most[axis]);
      if (_edge[axis] == 0 && _startsInMiddle) place[axis] = middle[axis];
    }
    object().setWorldPosition(place);
  }

 private:
  engine::Vec2 _edge{0};  // -1 is left and down
  bool _startsInMiddle = false;
};
const engine::Registered<StageEdge> registered{"StageEdge"};

}  // namespace
}  // namespace N_game
