#pragma once

#include "autoplay/SimulatedRun.h"

namespace N_game {

// A run as it was planned, and what it has shown.
struct PlayedRun {
  RunPlan plan;
  RunReport run;
};

// Plays many at once; 0: one for each core.
void playAll(const engine::Content& content, std::vector<PlayedRun>& runs, int atOnce);

}  // namespace N_game
