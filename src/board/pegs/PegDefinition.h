#pragma once

#include <vector>

#include "board/events/ContextEntry.h"
#include "board/events/Trigger.h"
#include "engine/data/Asset.h"
#include "heroes/stats/Stat.h"

namespace N_game {

// One kind of peg or monster.
class PegDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<PegDefinition>&);

  bool isMonster = false;
  bool isDefeatRequiredToExit = false;
  bool isBoss = false;
  bool isScarabPerch = false;
  bool isDamageable = true;
  bool blocksSimVisualizer = true;  // the trajectory preview ends there
  bool needsCalloutOnHealthModified = true;
  bool isInterruptedByDamage = true;
  bool isInterruptedByHealthModificationPassThrough = false;
  bool shouldNotTriggerProjectiles = false;
  bool dontDisplayBuffImmuneCallouts = false;
  float collisionCooldown = 0;
  Stat maxHealth{Stat::E_Type::MaxHealth};
  Stat attackPower{Stat::E_Type::AttackPower};
  Stat defense{Stat::E_Type::Defense, 100};  // 100 leaves damage as it is
  Stat defeatValue;                          // gold
  Stat defeatXPValue;
  std::vector<ContextEntryDefinition> startingContextEntries;
  TriggerBlock startingTriggers;
  const PegDefinition* pegToSpawnOnRemoval = nullptr;
};

}  // namespace N_game
