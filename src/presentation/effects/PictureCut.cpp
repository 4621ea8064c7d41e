#include "engine/draw/Camera.h"
#include "engine/draw/PostProcessing.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Cuts the picture in two, through the place of its object. A clip lets the halves slip.
class PictureCut final : public engine::Component {
 public:
  static void describe(engine::Describe<PictureCut>& type) {
    type.base<engine::Component>()
        .field("angle", &PictureCut::_angle)
        .field("slip", &PictureCut::_slip);
  }

 protected:
  void onDisabled() override {
    if (_picture) _picture->profile.cut = {};
  }

  void onLateFrame(float) override {
    const engine::Camera* camera = engine::Camera::showing(object());
    _picture = camera ? camera->object().get<engine::PostProcessing>() : nullptr;
    if (!_picture) return;
    const engine::Rect view = camera->view();
    const engine::Vec2 place(object().worldPosition());
    _picture->profile.cut = {(place - view.least) / view.size(), _angle, _slip};
  }

 private:
  float _angle = 0;  // degrees
  float _slip = 0;   // of the picture's height

  engine::Ref<engine::PostProcessing> _picture;
};
const engine::Registered<PictureCut> registered{"PictureCut"};

}  // namespace
}  // namespace N_game
