#pragma once

namespace N_game {

// A good shot could fell all who are left.
bool mayNextShotWin();

}  // namespace N_game
