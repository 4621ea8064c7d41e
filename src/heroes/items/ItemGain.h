#pragma once

namespace N_game {

class ItemInstance;

// How much more health or attack the hero has with the armor or weapon that it found than with what
// it wears, their extras included. None: nothing is worn.
int gainOver(const ItemInstance& found, const ItemInstance* worn);

}  // namespace N_game
