#pragma once

#include "app/BezierCurve.h"
#include "app/Circle.h"
#include "engine/objects/Component.h"

namespace N_application {

// A path around its object for others to follow.
class Curve final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, Bezier, Circle);
  static void describe(engine::Describe<Curve>&);

  E_Type type() const { return _type; }
  void setType(E_Type type) { _type = type; }
  int order() const { return _curve.order(); }
  void setOrder(int order) { _curve = BezierCurve(order); }  // forgets the control points
  float radius() const { return _radius; }
  void setRadius(float radius) { _radius = radius; }

  // In the world
  engine::Vec3 getControlPoint(int index) const;
  void setControlPoint(int index, const engine::Vec3& worldPoint);
  engine::Vec3 evaluate(float t) const;

  float getLength() const;  // of a Bézier curve only the straight way from end to end

 private:
  E_Type _type = E_Type::Bezier;
  BezierCurve _curve{3};
  float _radius = 1;
};

}  // namespace N_application
