#include "engine/draw/Camera.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Who waits at the road's end is seen from its beginning: it rises over the lower edge of the view,
// and grows as one comes nearer.
class LoomingShadow final : public engine::Component {
 public:
  static void describe(engine::Describe<LoomingShadow>& type) {
    type.base<engine::Component>()
        .field("aboveEdge", &LoomingShadow::_aboveEdge)
        .field("farScale", &LoomingShadow::_farScale)
        .field("farAway", &LoomingShadow::_farAway)
        .lateOrder(engine::LateOrder::Camera);
  }

 protected:
  void onCreated() override {
    _home = object().position();
    _homeScale = object().scale();
  }
  void onLateFrame(float) override {
    const engine::Camera* camera = engine::Camera::showing(object());
    const engine::SceneObject* parent = object().parent();
    if (!camera || !parent) return;
    const float home = parent->toWorld(_home).y;
    const float shown = std::max(home, camera->view().least.y + _aboveEdge);
    const float distance = std::min(1.0f, (shown - home) / _farAway);
    object().setPosition(parent->toLocal({parent->toWorld(_home).x, shown, 0}));
    object().setScale(_homeScale * (1 + (_farScale - 1) * distance));
  }

 private:
  // Authored
  float _aboveEdge = 10;  // of the view, at least
  float _farScale = 0.6f;
  float _farAway = 130;

  // Running
  engine::Vec3 _home{0};
  engine::Vec3 _homeScale{1};
};

const engine::Registered<LoomingShadow> registered{"LoomingShadow"};

}  // namespace
}  // namespace N_game
