#include "board/pegs/PegDefinition.h"

namespace N_game {
namespace {

const engine::Registered<PegDefinition> registered{"PegDefinition"};

}  // namespace

void PegDefinition::describe(engine::Describe<PegDefinition>& type) {
  using Self = PegDefinition;
  type.base<engine::Asset>()
      .field("isMonster", &Self::isMonster)
      .field("isDefeatRequiredToExit", &Self::isDefeatRequiredToExit)
      .field("isBoss", &Self::isBoss)
      .field("isScarabPerch", &Self::isScarabPerch)
      .field("isDamageable", &Self::isDamageable)
      .field("blocksSimVisualizer", &Self::blocksSimVisualizer)
      .field("needsCalloutOnHealthModified", &Self::needsCalloutOnHealthModified)
      .field("isInterruptedByDamage", &Self::isInterruptedByDamage)
      .field("isInterruptedByHealthModificationPassThrough",
             &Self::isInterruptedByHealthModificationPassThrough)
      .field("shouldNotTriggerProjectiles", &Self::shouldNotTriggerProjectiles)
      .field("dontDisplayBuffImmuneCallouts", &Self::dontDisplayBuffImmuneCallouts)
      .field("collisionCooldown", &Self::collisionCooldown)
      .required("maxHealth", &Self::maxHealth)
      .field("attackPower", &Self::attackPower)
      .field("defense", &Self::defense)
      .field("defeatValue", &Self::defeatValue)
      .field("defeatXPValue", &Self::defeatXPValue)
      .field("startingContextEntries", &Self::startingContextEntries)
      .field("startingTriggers", &Self::startingTriggers)
      .field("pegToSpawnOnRemoval", &Self::pegToSpawnOnRemoval);
}

}  // namespace N_game
