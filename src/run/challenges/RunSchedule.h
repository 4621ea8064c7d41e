#pragma once

#include <cstdint>
#include <vector>

#include "run/profile/RunParameters.h"

// What the puzzles of the day and the challenges of the week have in common: they go through a
// list of runs, again and again.
namespace N_game {

inline const RunParameters* entryOf(const std::vector<const RunParameters*>& list, int count) {
  if (list.empty()) return nullptr;
  const int size = static_cast<int>(list.size());
  return list[static_cast<std::size_t>((count % size + size) % size)];
}

// An entry's own seed counts in the first pass through the list only.
inline std::uint64_t seedOf(const RunParameters& entry, int count, std::size_t listSize) {
  const bool hasOwn = entry.seedOverride && count < static_cast<int>(listSize);
  return static_cast<std::uint64_t>(std::int64_t{hasOwn ? entry.seedOverride : count});
}

}  // namespace N_game
