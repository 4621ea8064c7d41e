#include "run/definitions/SimParams.h"

#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<SimDefinition> registered{"SimDefinition"};

}  // namespace

const SimDefinition* SimParams::_definition = nullptr;

void SimDefinition::describe(engine::Describe<SimDefinition>& type) {
  using Self = SimDefinition;
  type.base<engine::Asset>()
      .field("defaultSimTime", &Self::defaultSimTime)
      .field("fastforwardSimTime", &Self::fastforwardSimTime)
      .field("gravity", &Self::gravity)
      .field("launchImpulseMagnitude", &Self::launchImpulseMagnitude)
      .field("ballRadius", &Self::ballRadius)
      .field("wallDistance", &Self::wallDistance)
      .field("floorY", &Self::floorY)
      .field("finaleFloorY", &Self::finaleFloorY)
      .field("ceilingY", &Self::ceilingY)
      .field("exitRightOffset", &Self::exitRightOffset)
      .field("exitTraversalTime", &Self::exitTraversalTime)
      .field("exitStartPosition", &Self::exitStartPosition)
      .field("exitEndPosition", &Self::exitEndPosition)
      .field("maximumHeroCollisionsWithDeadPeg", &Self::maximumHeroCollisionsWithDeadPeg)
      .check<&Self::check>();
}

void SimDefinition::check(const engine::Value& where) const {
  if (exitTraversalTime <= 0) where.fail("the cushion needs some exitTraversalTime");
}

const SimDefinition& SimParams::definition() {
  static const SimDefinition usual;
  return _definition ? *_definition : usual;
}

engine::Vec3 SimParams::gravity() {
  const engine::Vec3* gravity =
      RuleMan::last(&RuleDefinition::shouldOverrideGravity, &RuleDefinition::gravityOverrideValue);
  return gravity ? *gravity : definition().gravity;
}

}  // namespace N_game
