#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "engine/system/Files.h"

namespace N_game {

// All save files in one block of bytes, as the games service keeps them: a version byte, the meta
// file behind its length, then for each slot three lengths and the three files. A file that is not
// there has the length 0.
//
// The form of a single slot has the slot's summary in place of the meta file. Its presence is one
// bit, so everything behind it lies across the bytes.
struct SavePayload {
  struct Summary {
    std::uint64_t lastPlayedTime = 0;
    std::uint32_t topScore = 0;
  };
  struct Slot {
    engine::Bytes save, settings, leaderboards;
  };
  static constexpr int allSlots = -1;

  std::uint8_t version = 0;
  engine::Bytes meta;              // only of all slots
  std::optional<Summary> summary;  // only of a single one
  std::array<Slot, 3> slots;

  engine::Bytes write(int slot = allSlots) const;
  static SavePayload read(const engine::Bytes& bytes, int slot = allSlots);  // throws
};

}  // namespace N_game
