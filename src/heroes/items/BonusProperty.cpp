#include "heroes/items/BonusProperty.h"

namespace N_game {
namespace {

const engine::Registered<BonusProperty> registered{"BonusProperty"};

}  // namespace

void BonusProperty::describe(engine::Describe<BonusProperty>& type) { type.base<engine::Asset>(); }

}  // namespace N_game
