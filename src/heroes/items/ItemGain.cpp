#include "heroes/items/ItemGain.h"

#include "heroes/items/ItemInstance.h"

namespace N_game {

int gainOver(const ItemInstance& found, const ItemInstance* worn) {
  return found.figure() - (worn ? worn->figure() : 0);
}

}  // namespace N_game
