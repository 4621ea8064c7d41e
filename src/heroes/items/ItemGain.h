#pragma once

namespace N_game {

class ItemInstance;

// How much more of its kind's figure the hero has with what it found than with what it wears:
// armor's health, a weapon's attack. None: nothing is worn.
int gainOver(const ItemInstance& found, const ItemInstance* worn);

}  // namespace N_game
