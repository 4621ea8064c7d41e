#include "heroes/items/ItemDefinition.h"

namespace N_game {
namespace {

const engine::Registered<ItemDefinition> registered{"ItemDefinition"};

}  // namespace

void ItemDefinition::describe(engine::Describe<ItemDefinition>& type) {
  type.base<engine::Asset>()
      .required("type", &ItemDefinition::type)
      .required("assetIndex", &ItemDefinition::assetIndex)
      .field("isWoeTrinket", &ItemDefinition::isWoeTrinket);
}

}  // namespace N_game
