#include "engine/draw/Camera.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Begins so far inside the picture that nothing of it is cut off: `reach` is half its size.
class ShowsWhole final : public engine::Component {
 public:
  static void describe(engine::Describe<ShowsWhole>& type) {
    type.base<engine::Component>().required("reach", &ShowsWhole::_reach);
  }

 protected:
  void onEnabled() override {
    const engine::Camera* camera = engine::Camera::showing(object());
    if (!camera) return;
    const engine::Rect view = camera->view();
    const engine::Vec2 room = glm::max(view.size() * 0.5f - _reach, engine::Vec2(0));
    const engine::Vec3 place = object().worldPosition();
    const engine::Vec2 inside =
        glm::clamp(engine::Vec2(place), view.middle() - room, view.middle() + room);
    object().setWorldPosition({inside, place.z});
  }

 private:
  engine::Vec2 _reach{0};
};
const engine::Registered<ShowsWhole> registeredShowsWhole{"ShowsWhole"};

}  // namespace
}  // namespace N_game
