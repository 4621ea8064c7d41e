#pragma once

#include "heroes/DamageInfo.h"

namespace N_game {

// Whoever can be hurt and healed.
class IDamageable {
 public:
  virtual ~IDamageable() = default;
  virtual bool isAlive() const = 0;
  virtual void takeDamage(const DamageInfo& info) = 0;
  virtual void takeHeal(const HealInfo& info) = 0;
};

}  // namespace N_game
