#pragma once

#include <utility>

#include "heroes/stats/Stat.h"

namespace N_game {

// Whoever has stats: the hero, and every peg.
class IStatCollection {
 public:
  virtual ~IStatCollection() = default;
  virtual const Stat* getStat(Stat::E_Type type) const = 0;  // none for a type that it lacks
  Stat* getStat(Stat::E_Type type) { return const_cast<Stat*>(std::as_const(*this).getStat(type)); }
  virtual float getStatValue(Stat::E_Type type) const = 0;  // at its level
};

}  // namespace N_game
