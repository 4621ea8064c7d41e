#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "heroes/E_Hero.h"

namespace N_game {

// What the player could reach next, in a few words each, with what is missing.
struct Wishes {
  // The nearest first, but for a monster that has just won. Once somebody has won, the last is one
  // for a whole season. Ranks are those of the hero; without one, of whoever has the least to do.
  static std::vector<std::string> nearest(std::size_t most, E_Hero hero = E_Hero::EH_INVALID);

  // Something out of the run that has just ended: another one than after the run before.
  static std::string afterRun();

  static std::string ofPuzzles();  // "" once all puzzles are complete
};

}  // namespace N_game
