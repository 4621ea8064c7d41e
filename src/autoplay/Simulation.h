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

}  // namespace N_game
