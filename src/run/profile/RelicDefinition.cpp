#include "run/profile/RelicDefinition.h"

#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"

namespace N_game {
namespace {

const engine::Registered<RelicDefinition> registered{"RelicDefinition"};

constexpr int firstExtendedRelic = 11;

std::uint32_t activeMask(int first, int end) {
  std::uint32_t mask = 0;
  for (int relic = first; relic < end; ++relic) {
    if (Profile::singleton()->isRelicActive(static_cast<E_Relic>(relic)))
      mask |= 1u << (relic - first);
  }
  return mask;
}

}  // namespace

void RelicDefinition::describe(engine::Describe<RelicDefinition>& type) {
  type.base<engine::Asset>().field("ruleDefinitions", &RelicDefinition::ruleDefinitions);
}

int RelicDefinition::constructActiveOriginalRelicMask() {
  return static_cast<int>(activeMask(0, firstExtendedRelic));
}

std::uint32_t RelicDefinition::constructActiveExtendedRelicMask() {
  return activeMask(firstExtendedRelic, static_cast<int>(E_Relic::COUNT));
}

}  // namespace N_game
