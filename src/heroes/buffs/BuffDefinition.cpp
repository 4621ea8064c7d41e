#include "heroes/buffs/BuffDefinition.h"

namespace N_game {
namespace {

const engine::Registered<BuffDefinition> registered{"BuffDefinition"};

}  // namespace

void BuffDefinition::describe(engine::Describe<BuffDefinition>& type) {
  type.base<engine::Asset>().required("type", &BuffDefinition::type);
}

}  // namespace N_game
