#include "autoplay/ForgetsGame.h"

#include "app/Settings.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/SimParams.h"
#include "run/map/MapParams.h"
#include "save/Meta.h"

namespace N_game {

ForgetsGame::~ForgetsGame() {
  Settings::reset();
  *N_application::Meta::singleton() = {};
  SimulationTime::reset();
  GameParams::init(nullptr, nullptr);
  SimParams::setDefinition(nullptr);
  MapParams::setParameters(nullptr);
}

}  // namespace N_game
