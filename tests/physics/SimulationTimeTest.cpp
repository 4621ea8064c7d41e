#include <gmock/gmock.h>

#include "physics/world/SimulationTime.h"

using N_game::SimulationTime;

TEST(SimulationTime, TheSlowestModifierCountsUnlessThePlayerFastForwards) {
  SimulationTime::reset();
  EXPECT_FLOAT_EQ(SimulationTime::getDeltaSimulationTime(0.5f), 0.5f);
  SimulationTime::addTimeScaleModifier("slow", 0.5f);
  SimulationTime::addTimeScaleModifier("slower", 0.2f);
  SimulationTime::addTimeScaleModifier("slow", 3);
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 0.2f);
  SimulationTime::removeTimeScaleModifier("slower");
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 3);

  SimulationTime::addTimeScaleModifier("death", 0);
  SimulationTime::setSuperModifier(2);
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 2);
  EXPECT_FLOAT_EQ(SimulationTime::getDeltaSimulationTimeIgnoringFastForward(0.1f), 0.1f);
  SimulationTime::reset();
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 2);
  SimulationTime::removeSuperModifier();
  EXPECT_FLOAT_EQ(SimulationTime::getSimulationSpeed(), 1);
}
