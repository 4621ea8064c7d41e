#pragma once

#include "heroes/ItemDefinition.h"
#include "heroes/OwnedAsset.h"

namespace N_game {

class ItemInstance final : public OwnedAsset<ItemDefinition> {
 public:
  using OwnedAsset::OwnedAsset;
};

}  // namespace N_game
