#pragma once

#include <vector>

#include "app/Names.h"
#include "engine/data/ReadValue.h"

namespace N_application {

// A curve of any order, which has one control point more than that.
class BezierCurve {
 public:
  explicit BezierCurve(int order = 3);
  void read(const engine::Value& points, engine::Reader& reader);

  int order() const { return static_cast<int>(_points.size()) - 1; }
  const engine::Vec3& getControlPoint(int index) const { return _points.at(index); }
  void setControlPoint(int index, const engine::Vec3& point) { _points.at(index) = point; }

  engine::Vec3 evaluate(float t) const;
  static engine::Vec3 evaluateOrder2(float t, const engine::Vec3& start,
                                     const engine::Vec3& control, const engine::Vec3& end);

 private:
  std::vector<engine::Vec3> _points;
  mutable std::vector<engine::Vec3> _scratch;  // spares an allocation each time
};

}  // namespace N_application
