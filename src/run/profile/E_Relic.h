#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// Save files hold these numbers.
ENGINE_ENUM(E_Relic, int, INVALID = -1, EasyMode, EveryoneHitsHarder, DoubleStatusEffects,
            EnemyLevelUpRareGear, ManaBoostBurn, MoreSpecialRooms, QuickShot, MiddleTreasureFocus,
            LessHealthMoreMana, MoreEnemies, SkillCostHealth, Update1_01, Update1_02, Update1_03,
            Update1_04, Update1_05, Update1_06, Update1_07, Update1_08, Update4_Encore_Warrior,
            Update4_Encore_Rogue, Update4_Encore_Wizard, Update4_Encore_Druid, Update4_Encore_Bonus,
            COUNT)

ENGINE_ENUM(E_RelicState, int, INVALID = -1, Locked, Unlocked, Mastered)

}  // namespace N_game
