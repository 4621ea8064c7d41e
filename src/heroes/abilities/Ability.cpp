#include "heroes/abilities/Ability.h"

namespace N_game {
namespace {

const engine::Registered<Ability> registered{"Ability"};

}  // namespace

void Ability::describe(engine::Describe<Ability>& type) {
  type.base<engine::Asset>().required("assetIndex", &Ability::assetIndex);
}

}  // namespace N_game
