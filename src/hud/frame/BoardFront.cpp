#include "engine/draw/Camera.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Keeps what belongs to the board's picture in its place there, whatever the window's shape: as
// large as the board is seen, and as far from its middle.
class BoardFront final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardFront>& type) {
    type.base<engine::Component>()
        .required("boardSize", &BoardFront::_boardSize)
        .required("place", &BoardFront::_place)
        .field("aside", &BoardFront::_aside)
        .field("sideMargin", &BoardFront::_sideMargin)
        .field("width", &BoardFront::_width)
        .lateOrder(engine::LateOrder::Camera);
  }

 protected:
  void onStart() override { fit(); }
  void onLateFrame(float) override { fit(); }

 private:
  void fit() {
    for (const engine::Camera* camera : engine::Camera::all()) {
      if (!camera->sees(object())) continue;
      const engine::Rect& view = camera->view();
      const engine::Vec2 parts = view.size() / _boardSize;
      const float scale = std::min(parts.x, parts.y);
      if (_width > 0) return fitBeside(view, scale);
      const float edge = std::copysign(view.size().x / 2 - _sideMargin * scale, _place.x);
      const engine::Vec2 at(glm::mix(_place.x * scale, edge, _aside), _place.y * scale);
      object().setWorldPosition(engine::Vec3(view.middle() + at, 0));
      object().setScale({scale, scale, 1});
      return;
    }
  }

  // In the middle between the board's frame and the window's edge, and no wider than that. An
  // upright window has more room above the board, between the panels in its upper corners.
  void fitBeside(const engine::Rect& view, float boardScale) {
    constexpr engine::Vec2 frame(65, 69);  // from the board's middle, in its units
    constexpr float height = 36;           // of all that hangs there, with some air
    constexpr float middle = 5.5f;         // of that, below its place
    const engine::Vec2 half = view.size() / 2.0f;
    const float beside = half.x - frame.x * boardScale;
    const float above = half.y - frame.y * boardScale;
    const bool isUpright = above > beside;
    const float size = std::clamp(isUpright ? above / height : beside / _width, 0.01f, 1.0f);
    const engine::Vec2 at = isUpright ? engine::Vec2(0, half.y - above / 2 + middle * size)
                                      : engine::Vec2(std::copysign(half.x - beside / 2, _place.x),
                                                     _place.y * boardScale);
    object().setWorldPosition(engine::Vec3(view.middle() + at, 0));
    object().setScale({size, size, 1});
  }

  engine::Vec2 _boardSize{1};  // what the board's own camera always shows; only its shape counts
  engine::Vec2 _place{0};      // from its middle, in the board's units
  float _aside = 0;            // 1 is at the window's edge on its side, out of the board's way
  float _sideMargin = 0;       // to that edge
  float _width = 0;            // of what hangs beside the board; 0: it belongs to the board
};
const engine::Registered<BoardFront> registered{"BoardFront"};

}  // namespace
}  // namespace N_game
