#pragma once

#include "engine/data/Enum.h"

namespace N_game {

ENGINE_ENUM(E_HealthModificationReason, int, INVALID, GameInit, Impact, Spikes, Cushion, Debug,
            StatModification, Lifesteal, LevelUp, Buff, Ability, Presentation)
ENGINE_ENUM(E_ManaModificationReason, int, INVALID, GameInit, Impact, AbilityUse, Debug,
            StatModification, LevelUp)
ENGINE_ENUM(E_DamageType, int, INVALID = -1, Physical, Poison, Bleed, Shock, COUNT)

}  // namespace N_game
