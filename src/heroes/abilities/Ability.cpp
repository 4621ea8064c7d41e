#include "heroes/abilities/Ability.h"

#include "app/texts/StringTable.h"
#include "board/events/Condition.h"
#include "board/pegs/PegDefinition.h"
#include "engine/objects/Template.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffDefinition.h"

namespace N_game {
namespace {

const engine::Registered<Ability> registered{"Ability"};

std::string textOf(const std::string& id) {
  return N_application::StringTable::getEntry(N_application::E_StringTable::Game, id);
}

}  // namespace

void Ability::ConditionalAction::describe(engine::Describe<ConditionalAction>& type) {
  type.field("condition", &ConditionalAction::condition)
      .required("action", &ConditionalAction::action);
}

void Ability::describe(engine::Describe<Ability>& type) {
  using Self = Ability;
  type.base<engine::Asset>()
      .field("playerFacingName", &Self::_playerFacingName)
      .field("playerFacingDescription", &Self::_playerFacingDescription)
      .field("playerFacingFlavorText", &Self::_playerFacingFlavorText)
      .field("heroType", &Self::heroType)
      .field("assetIndex", &Self::assetIndex)
      .field("stringVariableID", &Self::stringVariableID)
      .field("iconPrefab", &Self::iconPrefab)
      .field("lootPrefab", &Self::lootPrefab)
      .field("activationWindow", &Self::activationWindow)
      .field("shouldContinuouslyRequestUse", &Self::shouldContinuouslyRequestUse)
      .field("manaCostEvent", &Self::manaCostEvent)
      .field("manaCost", &Self::manaCost)
      .field("requiresIdleState", &Self::requiresIdleState)
      .field("requiresPegs", &Self::requiresPegs)
      .field("requiredProximityToHero", &Self::requiredProximityToHero)
      .field("requiredConditionsForActivation", &Self::requiredConditionsForActivation)
      .field("ignoreRequestsWhileBuffIsActive", &Self::ignoreRequestsWhileBuffIsActive)
      .field("clearPendingRequestOnOtherAbilityUse", &Self::clearPendingRequestOnOtherAbilityUse)
      .field("performanceDurationType", &Self::performanceDurationType)
      .field("timeFrame", &Self::timeFrame)
      .field("initialActivationDelay", &Self::initialActivationDelay)
      .field("performanceTime", &Self::performanceTime)
      .field("cooldownTime", &Self::cooldownTime)
      .field("buffToUseAltCooldown", &Self::buffToUseAltCooldown)
      .field("altCooldownTime", &Self::altCooldownTime)
      .field("shouldDeactivateOnRelease", &Self::shouldDeactivateOnRelease)
      .field("shortestWay", &Self::shortestWay)
      .field("isExclusiveDuringPerformance", &Self::isExclusiveDuringPerformance)
      .field("interruptedByInterruptingAbilities", &Self::interruptedByInterruptingAbilities)
      .field("isInterruptingAbility", &Self::isInterruptingAbility)
      .field("requiresValidSproutTarget", &Self::requiresValidSproutTarget)
      .field("requiresValidGoldPotTarget", &Self::requiresValidGoldPotTarget)
      .field("interruptedBySelfReceivesBuff", &Self::interruptedBySelfReceivesBuff)
      .field("interruptedByHeroReceivesBuff", &Self::interruptedByHeroReceivesBuff)
      .field("abilityUseTrigger", &Self::abilityUseTrigger)
      .field("activationActionPatterns", &Self::activationActionPatterns)
      .field("interruptionActionPatterns", &Self::interruptionActionPatterns)
      .field("deactivationActionPatterns", &Self::deactivationActionPatterns)
      .field("otherActionsInText", &Self::otherActionsInText)
      .field("equipActions", &Self::equipActions)
      .field("unequipActions", &Self::unequipActions)
      .field("showAimReticle", &Self::showAimReticle)
      .field("showTimer", &Self::showTimer)
      .field("activationDirectionType", &Self::activationDirectionType)
      .field("additionalPegDefsToTarget", &Self::additionalPegDefsToTarget)
      .field("onlyUseAdditionalTargetsIfNoPrimaryTargetsAlive",
             &Self::onlyUseAdditionalTargetsIfNoPrimaryTargetsAlive)
      .field("rotationSceneObjectContextKey", &Self::rotationSceneObjectContextKey);
}

bool Ability::isEmptySlot() const { return name().find("Twiddle") != std::string::npos; }

std::string Ability::playerFacingName() const { return textOf(_playerFacingName); }
std::string Ability::playerFacingDescription() const { return textOf(_playerFacingDescription); }
std::string Ability::playerFacingFlavorText() const { return textOf(_playerFacingFlavorText); }

void Ability::getStats(std::vector<const Stat*>& stats) const {
  for (const auto* patterns :
       {&activationActionPatterns, &interruptionActionPatterns, &deactivationActionPatterns}) {
    for (const ActionPattern* pattern : *patterns) pattern->getStats(stats);
  }
  for (const Action* action : otherActionsInText) action->getStats(stats);
}

}  // namespace N_game
