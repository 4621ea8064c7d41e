#pragma once

#include <string>

namespace N_game {
class Ability;
class AbilityInstance;

// What a skill asks for, with its sign: mana, or health where a rule wants that. Empty when it is
// free.
std::string costTextOf(const AbilityInstance& ability);

// "In flight", where it works only there. The few that are used before the shot begin with that.
std::string momentOf(const Ability& skill);

}  // namespace N_game
