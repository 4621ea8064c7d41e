#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "hud/frame/PanelPlace.h"

namespace N_game {
namespace {

// Tells its animator by "Narrow", or another flag, that a panel of this size doesn't fit beside the
// board, nor above.
class NarrowWindow final : public engine::Component {
 public:
  static void describe(engine::Describe<NarrowWindow>& type) {
    type.base<engine::Component>()
        .required("animator", &NarrowWindow::_animator)
        .required("boardSize", &NarrowWindow::_boardSize)
        .required("panelSize", &NarrowWindow::_panelSize)
        .field("flag", &NarrowWindow::_flag);
  }

 protected:
  void onFrame(float) override {
    const engine::Camera* camera = engine::Camera::showing(object());
    if (!camera) return;
    const engine::Vec2 room = roomAroundBoard(camera->view(), _boardSize) / 2.0f;
    _animator->setBool(_flag, room.x < _panelSize.x && room.y < _panelSize.y);
  }

 private:
  engine::Ref<engine::Animator> _animator;
  engine::Vec2 _boardSize{1};  // what the board's own camera always shows; only its shape counts
  engine::Vec2 _panelSize{0};
  std::string _flag = "Narrow";
};
const engine::Registered<NarrowWindow> registered{"NarrowWindow"};

}  // namespace
}  // namespace N_game
