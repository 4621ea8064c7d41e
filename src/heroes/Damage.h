#pragma once

#include "heroes/DamageInfo.h"

namespace N_game {

// The rules of damage, each a step between a hit and its change of health. Amounts are above zero
// here; what a target has no stat for does nothing.
namespace Damage {

bool isBlocked(BoardActor& target);  // by invulnerability; the game is told
// What defense and the resistance to its type leave of it, in whole points. Of each, 100 leaves the
// amount as it is, 200 halves it, 0 and less let it take all health.
float afterProtection(const BoardActor& target, float amount, E_DamageType type);
float toFell(const BoardActor& target);              // all its health, in whole points
float afterDodge(BoardActor& target, float amount);  // the game is told
void stealLife(const DamageInfo& damage);            // the source's share of it

// The change as the target takes it: rules may double healing, and its thorns add to damage.
float changeFor(const BoardActor* target, float change);

}  // namespace Damage
}  // namespace N_game
