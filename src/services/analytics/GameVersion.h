#pragma once

#include <cstdint>

namespace N_game {

// Which game this is, for those who compare notes.
struct GameVersion {
  static constexpr std::uint32_t Main = 1;
  static constexpr std::uint32_t BuildId = 1;
};

}  // namespace N_game
