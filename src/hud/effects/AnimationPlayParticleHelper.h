#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

// Lets clips show an effect where their object is.
class AnimationPlayParticleHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<AnimationPlayParticleHelper>&);

  void spawnParticles(const engine::Template* particlePrefab);
  void spawnComponentParticles();

 private:
  const engine::Template* _componentParticles = nullptr;
};

}  // namespace N_game
