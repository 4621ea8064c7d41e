#include "hud/frame/SkillCost.h"

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "heroes/abilities/AbilityInstance.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {

std::string costTextOf(const AbilityInstance& ability) {
  const float cost = ability.definition()->manaCost.getValue(ability.level());
  if (cost <= 0) return "";
  // A skill that is only offered has no owner yet who could tell.
  return RuleMan::any(&RuleDefinition::shouldAbilitiesCostHealth)
             ? "20%<q=health>"
             : StringProcessor::decimal(cost) + "<q=mana>";
}

std::string momentOf(const Ability& skill) {
  const bool isInFlight = skill.activationWindow == Ability::E_ActivationWindow::Falling;
  if (!isInFlight || skill.isEmptySlot()) return "";
  return sceneText("s_skill_in_flight");
}

}  // namespace N_game
