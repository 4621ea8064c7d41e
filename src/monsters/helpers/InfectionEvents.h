#pragma once

#include <string>

namespace N_game {

struct InfectionHelperUnhideRequestedData {
  std::string pegDefintionID;  // the kind whose panels are to show it
};

}  // namespace N_game
