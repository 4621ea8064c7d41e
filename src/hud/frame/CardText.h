#pragma once

#include <string>
#include <vector>

namespace N_game {

// What cards say is set alike everywhere: when it happens stands out, then come who and how much.

// Colours each "Every 3 shots:" that opens a sentence.
std::string withCues(const std::string& text, const std::string& color);

// The text that says what a status does begins with its sign. Adds its name and its stacks behind
// that sign.
std::string withBuffsName(const std::string& meaning, int stacks = 1);

// The effects that a text names: of each its sign, its name and what it does. `told` is what the
// card itself says of one of them, and comes first. If that is written for the hero, or with
// `isOnHero`, the others are explained as the hero has them, too.
std::vector<std::string> effectsNamedIn(const std::string& text, const std::string& told = "",
                                        bool isOnHero = false);

// What the mouse finds on the board: a name, and below it what that does.
std::string captionOf(const std::string& name, const std::string& text);

// Of two texts that differ in their figures only, the later one with "4 > 6" where they do.
std::string withChanges(const std::string& before, const std::string& now);

}  // namespace N_game
