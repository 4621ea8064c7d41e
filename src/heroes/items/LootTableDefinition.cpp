#include "heroes/items/LootTableDefinition.h"

namespace N_game {
namespace {

const engine::Registered<LootTableDefinition> registered{"LootTableDefinition"};

}  // namespace

void LootTableDefinition::describe(engine::Describe<LootTableDefinition>& type) {
  type.base<engine::Asset>();
}

}  // namespace N_game
