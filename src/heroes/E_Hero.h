#pragma once

#include <array>

#include "engine/data/Enum.h"

namespace N_game {

// Save files hold these numbers.
ENGINE_ENUM(E_Hero, int, EH_INVALID = -1, EH_Warrior, EH_Rogue, EH_Wizard, EH_Dryad, EH_COUNT)

template <class T>
using PerHero = std::array<T, static_cast<std::size_t>(E_Hero::EH_COUNT)>;

}  // namespace N_game
