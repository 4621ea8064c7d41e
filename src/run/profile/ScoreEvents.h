#pragma once

namespace N_game {

struct ScoreModifiedData {
  int delta = 0;
  int totalScore = 0;
};

}  // namespace N_game
