#pragma once

#include "engine/data/Describe.h"

namespace N_game {

// An effect that lies on an actor for some rounds.
class BuffDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<BuffDefinition>&);

  // Save files hold these numbers.
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID, Bleed, Poison, Vulnerable, Weak, Blind, Enrage, Shield,
                     Sleep, Regen, Deflect, Webbed, Petrified, ManaBurn, Invulnerable, Bubbled,
                     Shock, Polymorphed, Thorns, Infected, COUNT)

  E_Type type = E_Type::INVALID;
};

}  // namespace N_game
