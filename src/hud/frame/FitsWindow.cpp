#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// A wide panel: smaller in a window that is too narrow for it.
class FitsWindow final : public engine::Component {
 public:
  static void describe(engine::Describe<FitsWindow>& type) {
    type.base<engine::Component>().required("width", &FitsWindow::_width);
  }

 protected:
  void onFrame(float) override {
    const engine::Camera* camera = engine::Camera::showing(object());
    if (!camera) return;
    const float scale = std::min(1.0f, camera->view().size().x / _width);
    object().setScale({scale, scale, 1});
  }

 private:
  float _width = 0;  // with its edges
};
const engine::Registered<FitsWindow> registered{"FitsWindow"};

}  // namespace
}  // namespace N_game
