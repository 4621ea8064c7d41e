#pragma once

namespace N_game {

// Whether the player drags one of the pages that scroll under the pointer, so that letting go does
// not also press what lies there. The screens set it.
struct PageDrag {
  static inline bool isOnTrinketScreen = false;
  static inline bool isOnRelicScreen = false;
};

}  // namespace N_game
