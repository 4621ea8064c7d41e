#include "hud/frame/SkillCost.h"

#include "app/texts/StringProcessor.h"
#include "heroes/abilities/AbilityInstance.h"

namespace N_game {

std::string costTextOf(const AbilityInstance& ability) {
  const float cost = ability.definition()->manaCost.getValue(ability.level());
  if (cost <= 0) return "";
  return ability.shouldUseHealthInsteadOfMana() ? "20%<q=health>"
                                                : StringProcessor::decimal(cost) + "<q=mana>";
}

}  // namespace N_game
