#pragma once

namespace N_game {

// Marks components that show how a monster or the hero fares. They also work on the silent copy
// beside the board, which loses all other components that act.
struct StaysOnPanel {
  virtual ~StaysOnPanel() = default;
};

}  // namespace N_game
