#include "hud/effects/AnimationPlayParticleHelper.h"

#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "presentation/effects/ParticleMan.h"

namespace N_game {
namespace {

const engine::Registered<AnimationPlayParticleHelper> registered{"AnimationPlayParticleHelper"};

}  // namespace

void AnimationPlayParticleHelper::describe(engine::Describe<AnimationPlayParticleHelper>& type) {
  using Self = AnimationPlayParticleHelper;
  type.base<engine::Component>()
      .field("componentParticles", &Self::_componentParticles)
      .method("spawnParticles", &Self::spawnParticles)
      .method("spawnComponentParticles", &Self::spawnComponentParticles);
}

// Outside the board there is no manager; the effect stands where that would have put it.
void AnimationPlayParticleHelper::spawnParticles(const engine::Template* particlePrefab) {
  if (!particlePrefab) return;
  const engine::Vec3 position = object().worldPosition();
  const engine::Quat rotation = object().worldRotation();
  if (const ParticleMan* particles = ParticleMan::singleton()) {
    particles->spawnVfx(*particlePrefab, position, rotation);
    return;
  }
  const engine::SceneObject& authored = particlePrefab->prototype();
  engine::current().instantiate(*particlePrefab, position + authored.position(),
                                authored.rotation() * rotation);
}

void AnimationPlayParticleHelper::spawnComponentParticles() {
  if (_componentParticles && ParticleMan::singleton()) spawnParticles(_componentParticles);
}

}  // namespace N_game
