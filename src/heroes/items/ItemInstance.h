#pragma once

#include "heroes/items/ItemDefinition.h"
#include "heroes/items/OwnedAsset.h"

namespace N_game {

class ItemInstance final : public OwnedAsset<ItemDefinition> {
 public:
  using OwnedAsset::OwnedAsset;
};

}  // namespace N_game
