#pragma once

namespace N_game {

// Ends last, so that the next game in the same program finds nothing of this one.
struct ForgetsGame {
  ~ForgetsGame();
};

}  // namespace N_game
