#pragma once

#include <cstdint>

namespace N_game {

// Sent with every event, so that a service can tell versions of the game apart.
struct GameVersion {
  static constexpr std::uint32_t Main = 1;
  static constexpr std::uint32_t BuildId = 1;
};

}  // namespace N_game
