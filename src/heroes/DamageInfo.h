#pragma once

#include "board/DamageTypes.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class BoardActor;

// A change of health, from the hit to the lost point.
struct DamageInfo {
  E_HealthModificationReason reason = E_HealthModificationReason::INVALID;
  float amount = 0;  // below zero it hurts
  E_DamageType type = E_DamageType::Physical;
  engine::Ref<BoardActor> instigator, source, target;
  engine::Ref<engine::SceneObject> damagedSceneObject;  // none: the target's own
};
using HealInfo = DamageInfo;

// A change of mana.
struct ManaInfo {
  E_ManaModificationReason reason = E_ManaModificationReason::INVALID;
  float amount = 0;
  engine::Ref<BoardActor> instigator, source, target;
};

}  // namespace N_game
