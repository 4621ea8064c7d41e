#pragma once

#include <string>

namespace N_game {
class Ability;
class AbilityInstance;

// What a skill asks for, with its sign: mana, or health where a rule wants that. Empty when it is
// free.
std::string costTextOf(const AbilityInstance& ability);

// "In flight" for a skill that works only there, else empty. The few skills that are used before
// the shot say so in their own text.
std::string momentOf(const Ability& skill);

}  // namespace N_game
