#include "hud/frame/SkillCost.h"

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "heroes/abilities/AbilityInstance.h"

namespace N_game {

std::string costTextOf(const AbilityInstance& ability) {
  const float cost = ability.definition()->manaCost.getValue(ability.level());
  if (cost <= 0) return "";
  if (!AbilityInstance::doSkillsCostHealth()) return StringProcessor::decimal(cost) + "<q=mana>";
  return StringProcessor::decimal(AbilityInstance::healthCostShare * 100) + "%<q=health>";
}

std::string momentOf(const Ability& skill) {
  const bool isInFlight = skill.activationWindow == Ability::E_ActivationWindow::Falling;
  if (!isInFlight || skill.isEmptySlot()) return "";
  return sceneText("s_skill_in_flight");
}

}  // namespace N_game
