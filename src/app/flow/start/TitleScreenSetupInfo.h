#pragma once

#include "run/profile/E_RunType.h"

namespace N_game {

// How the title shows itself; given to StateTitle.
struct TitleScreenSetupInfo {
  bool showLogoEnter = false;
  bool skipToRunTypeMenu = false;
  E_RunType runTypeToHighlight = E_RunType::Normal;
};

}  // namespace N_game
