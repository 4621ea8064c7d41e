#include "app/Curve.h"

#include "engine/objects/SceneObject.h"

namespace N_application {

using engine::Vec3;

void Curve::describe(engine::Describe<Curve>& type) {
  type.field("type", &Curve::_type)
      .field("points", &Curve::_curve)
      .field("radius", &Curve::_radius);
}
static const engine::Registered<Curve> registered{"Curve"};

Vec3 Curve::getControlPoint(int index) const {
  return object().worldPosition() + _curve.getControlPoint(index);
}

void Curve::setControlPoint(int index, const Vec3& worldPoint) {
  _curve.setControlPoint(index, worldPoint - object().worldPosition());
}

Vec3 Curve::evaluate(float t) const {
  const Vec3 point =
      _type == E_Type::Circle ? N_application::Circle(_radius).evaluate(t) : _curve.evaluate(t);
  return object().worldPosition() + point;
}

float Curve::getLength() const {
  if (_type == E_Type::Circle) return N_application::Circle::wholeTurn * _radius;
  return glm::distance(_curve.evaluate(1), _curve.evaluate(0));
}

}  // namespace N_application
