#pragma once

#include "board/DamageTypes.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class BoardActor;

struct DamageInfo {
  E_HealthModificationReason reason = E_HealthModificationReason::INVALID;
  float amount = 0;  // as a change of health: below zero it hurts
  E_DamageType type = E_DamageType::Physical;
  engine::Ref<BoardActor> instigator, source, target;
  engine::Ref<engine::SceneObject> damagedSceneObject;
};

struct HealInfo {
  E_HealthModificationReason reason = E_HealthModificationReason::INVALID;
  float amount = 0;
  engine::Ref<BoardActor> instigator, source, target;
};

// Whoever can be hurt and healed.
class IDamageable {
 public:
  virtual ~IDamageable() = default;
  virtual bool isAlive() const = 0;
  virtual void takeDamage(const DamageInfo& info) = 0;
  virtual void takeHeal(const HealInfo& info) = 0;
};

}  // namespace N_game
