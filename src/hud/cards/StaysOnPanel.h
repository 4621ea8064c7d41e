#pragma once

namespace N_game {

// What says how a monster or the hero fares, and does so on their likeness beside the board, too.
// A silent copy loses all else that acts.
struct StaysOnPanel {
  virtual ~StaysOnPanel() = default;
};

}  // namespace N_game
