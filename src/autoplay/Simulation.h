#pragma once

#include <cstdint>
#include <string>

namespace engine {
class Content;
}

namespace N_game {

// Lets both players play `runs` runs with every hero, and prints how they fared. False when the
// game has made a mistake.
bool simulate(const engine::Content& content, int runs, std::uint32_t seed,
              const std::string& board, int world);

// Lets them play every board and every monster for so many rounds, and any two monsters for ten;
// or `only` where that is part of a board's or a monster's name.
bool meetEverybody(engine::Content& content, int rounds, std::uint32_t seed,
                   const std::string& only);

}  // namespace N_game
