#include "board/population/CurvePegPlaceholder.h"

#include "app/Curve.h"
#include "board/pegs/PegDefinition.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

const engine::Registered<CurvePegPlaceholder> registered{"CurvePegPlaceholder"};

}  // namespace

void CurvePegPlaceholder::describe(engine::Describe<CurvePegPlaceholder>& type) {
  using Self = CurvePegPlaceholder;
  type.base<engine::Component>()
      .field("desiredPegLength", &Self::_desiredPegLength)
      .required("pegDefinitions", &Self::_pegDefinitions)
      .check<&Self::check>();
}

void CurvePegPlaceholder::check(const engine::Value& where) const {
  engine::componentOf<N_application::Curve>(object(), where);
  if (_desiredPegLength <= 0) where.fail("the desiredPegLength must be above 0");
  if (_pegDefinitions.empty()) where.fail("there are no pegDefinitions to draw from");
}

CurvePegPlaceholder::Row CurvePegPlaceholder::row() const {
  const auto& curve = *object().get<N_application::Curve>();
  return rowBetween(curve.evaluate(0), curve.evaluate(1), _desiredPegLength);
}

CurvePegPlaceholder::Row CurvePegPlaceholder::rowBetween(const engine::Vec3& from,
                                                         const engine::Vec3& to, float pegLength) {
  const float length = glm::distance(from, to);
  if (length < 0.00001f) return {};
  const engine::Vec3 direction = (to - from) / length;
  Row row;
  const int count = static_cast<int>(length / pegLength);
  for (int i = 0; i < count; ++i) {
    row.positions.push_back(from + direction * ((static_cast<float>(i) + 0.5f) * pegLength));
  }
  row.angle = glm::degrees(std::acos(glm::clamp(direction.x, -1.0f, 1.0f)));
  if (to.y < from.y) row.angle = -row.angle;
  return row;
}

}  // namespace N_game
