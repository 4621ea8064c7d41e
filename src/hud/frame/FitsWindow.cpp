#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// A wide panel: smaller in a window that is too narrow for it. One that would reach under the sign
// in the upper right corner, which tells the way back, stands below that.
class FitsWindow final : public engine::Component {
 public:
  static void describe(engine::Describe<FitsWindow>& type) {
    type.base<engine::Component>()
        .required("width", &FitsWindow::_width)
        .field("panelSize", &FitsWindow::_panelSize)
        .field("corner", &FitsWindow::_corner);
  }

 protected:
  void onFrame(float) override {
    const engine::Camera* camera = engine::Camera::showing(object());
    if (!camera) return;
    const engine::Vec2 view = camera->view().size();
    float scale = std::min(1.0f, view.x / _width);
    if ((view.x - _panelSize.x * scale) / 2 < _corner.x) {
      scale = std::min(scale, (view.y - _corner.y) / _panelSize.y);
      const float above = (view.y - _panelSize.y * scale) / 2;
      object().setPosition({0, std::min(0.0f, above - _corner.y), 0});
    } else if (_corner.x > 0) {
      object().setPosition(engine::Vec3(0));
    }
    object().setScale({scale, scale, 1});
  }

 private:
  float _width = 0;  // with its edges
  engine::Vec2 _panelSize{0};
  engine::Vec2 _corner{0};  // of the view; without one, the panel stays in the middle
};
const engine::Registered<FitsWindow> registered{"FitsWindow"};

}  // namespace
}  // namespace N_game
