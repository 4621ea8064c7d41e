#pragma once

#include "engine/data/Curve.h"
#include "engine/data/Describe.h"

namespace N_game {

// How everyone on the board flashes when hurt, and the hero pulses at the end of its health. The
// one that counts is the asset "TintableMeshData".
class TintableMeshData final : public engine::Asset {
 public:
  static void describe(engine::Describe<TintableMeshData>&);

  float animationDuration() const { return tintAnimation.lastTime(); }
  float animationDurationDeathPulse() const { return tintDeathPulseAnimation.lastTime(); }

  engine::KeyedCurve tintAnimation;  // over seconds: how much of the color there is, 0 to 1
  engine::Color tintColorDamage;
  engine::KeyedCurve tintDeathPulseAnimation;
  engine::Color tintColorDealthPulse;
};

}  // namespace N_game
