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

// The rules of damage, each a step between a hit and its change of health. Amounts are above zero
// here; what a target has no stat for does nothing.
namespace Damage {

bool isBlocked(BoardActor& target);  // by invulnerability; the game is told
// 100 leaves the amount as it is, 200 halves it, 0 and less let it take all health.
float afterDefense(const BoardActor& target, float amount);
float afterResistance(const BoardActor& target, float amount, E_DamageType type);
float afterDodge(BoardActor& target, float amount);  // the game is told
void stealLife(const DamageInfo& damage);            // the source's share of it

// What comes on top for whoever a change reaches: rules that double healing, and thorns.
float changeFor(const BoardActor* target, float change);

}  // namespace Damage
}  // namespace N_game
