#include "engine/draw/LineRenderer.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// A point of a line that may move.
class CurveLineControlPoint final : public engine::Component {};
const engine::Registered<CurveLineControlPoint> registered{"CurveLineControlPoint"};

// A line that always goes through its control points: a rope, a wire, a garland.
class CurveLineController final : public engine::Component {
 public:
  static void describe(engine::Describe<CurveLineController>& type) {
    type.base<engine::Component>().required("renderer", &CurveLineController::_renderer);
  }

  void refreshControlPoints() {
    _controlPoints.clear();
    for (auto* point : object().getAllInChildren<CurveLineControlPoint>()) {
      _controlPoints.emplace_back(point);
    }
  }

 protected:
  void onEnabled() override { refreshControlPoints(); }
  void onFrame(float) override {
    std::vector<engine::Vec3> places;
    for (const auto& point : _controlPoints) {
      if (point) places.push_back(point->object().position());
    }
    _renderer->setPoints(std::move(places));
  }

 private:
  engine::Ref<engine::LineRenderer> _renderer;
  std::vector<engine::Ref<CurveLineControlPoint>> _controlPoints;
};
const engine::Registered<CurveLineController> registered{"CurveLineController"};

}  // namespace
}  // namespace N_game
