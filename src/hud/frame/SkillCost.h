#pragma once

#include <string>

namespace N_game {
class AbilityInstance;

// What a skill asks for, with its sign: mana, or health where a rule wants that. Empty when it is
// free.
std::string costTextOf(const AbilityInstance& ability);

}  // namespace N_game
