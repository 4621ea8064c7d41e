#pragma once

#include "engine/objects/Component.h"

namespace N_game {

class PegDefinition;

// A row of pegs, end to end along the straight way from one end of its object's Curve to the other.
class CurvePegPlaceholder final : public engine::Component {
 public:
  static void describe(engine::Describe<CurvePegPlaceholder>&);

  struct Row {
    std::vector<engine::Vec3> positions;  // in the world
    float angle = 0;                      // of every peg, in degrees
  };
  Row row() const;
  static Row rowBetween(const engine::Vec3& from, const engine::Vec3& to, float pegLength);
  const std::vector<const PegDefinition*>& pegDefinitions() const { return _pegDefinitions; }

 private:
  void check(const engine::Value& where) const;

  float _desiredPegLength = 1;
  std::vector<const PegDefinition*> _pegDefinitions;  // to draw each from
};

}  // namespace N_game
