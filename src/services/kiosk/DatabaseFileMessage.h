#pragma once

#include <optional>

#include "engine/system/Files.h"
#include "services/leaderboards/DatabaseFile.h"

namespace N_game {

// A whole table of run records as bytes that tell their own length: what the link sends, and what
// the station's file holds.
struct DatabaseFileMessage {
  static constexpr std::size_t headSize = 4;
  static constexpr std::size_t maxSize = 16 * 1024 * 1024;  // 50,000 records and more

  static engine::Bytes write(const DatabaseFile& file);

  // The size of the whole message, read from its first bytes. Throws when they are not ours.
  static std::size_t sizeOf(const std::uint8_t* head);
  static DatabaseFile read(const engine::Bytes& message);  // throws when it is no table
};

}  // namespace N_game
