#pragma once

namespace N_game {

// How far the play on a board has come.

struct BoardStartData {
  bool isTreasureRoom = false;
};

struct FinaleStartedData {
  bool isTrinketRoom = false;
  bool isTreasureRoom = false;
};

struct SessionCompletedData {
  bool isVictory = false;
};

struct PegTallyCompleteData {
  bool isBoardExitTally = false;
};

}  // namespace N_game
