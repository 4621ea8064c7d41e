#pragma once

#include "board/pegs/PopulatePegs.h"

namespace N_game {

// The board that the hero is about to enter; handed from state to state.
struct GameSetupInfo {
  std::vector<std::string> requiredSceneIds;  // the background, then the board
  SpawnAllotment spawnAllotment;
  const NodeDefinition* nodeDefinition = nullptr;
  std::string dialogOverride;  // the id of the dialog to play, or empty
  bool isLoadingSavedGame = false;
  bool isSavedBoardGone = false;  // the saved hero plays this other board
  bool isTreasureRoom = false;
};

}  // namespace N_game
