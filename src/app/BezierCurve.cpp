#include "app/BezierCurve.h"

namespace N_application {

using engine::Vec3;

BezierCurve::BezierCurve(int order) {
  for (int i = 0; i <= order; ++i) _points.emplace_back(i, i, 0);
}

void BezierCurve::read(const engine::Value& points, engine::Reader& reader) {
  if (points.size() == 0) points.fail("a curve needs a point");
  engine::readValue(points, _points, reader);
}

Vec3 BezierCurve::evaluate(float t) const {
  _scratch = _points;
  for (int j = order(); j > 0; --j) {
    for (int k = 0; k < j; ++k) _scratch[k] = (1 - t) * _scratch[k] + t * _scratch[k + 1];
  }
  return _scratch[0];
}

Vec3 BezierCurve::evaluateOrder2(float t, const Vec3& start, const Vec3& control, const Vec3& end) {
  const float rest = 1 - t;
  return rest * rest * start + 2 * rest * t * control + t * t * end;
}

}  // namespace N_application
