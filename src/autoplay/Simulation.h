#pragma once

#include <cstdint>
#include <string>

namespace engine {
class Content;
}

namespace N_game {

struct SimulationPlan {
  int runs = 1;  // of both players with every hero
  std::uint32_t seed = 1;
  std::string board;   // only this; empty: whole runs
  int world = 0;       // of that board
  std::string gear;    // what they begin with, as --run has it
  std::string player;  // an E_Care; empty: both
  int atOnce = 0;      // 0: a run for each core
};

// Prints how they fared. False when the game has made a mistake.
bool simulate(const engine::Content& content, const SimulationPlan& plan);

// Lets them play every board and every monster for so many rounds, and any two monsters for ten;
// or `only` where that is part of a board's or a monster's name.
bool meetEverybody(engine::Content& content, int rounds, std::uint32_t seed,
                   const std::string& only, int atOnce);

}  // namespace N_game
