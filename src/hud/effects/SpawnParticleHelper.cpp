#include "engine/draw/ParticleEmitter.h"
#include "engine/objects/Template.h"
#include "presentation/effects/ParticleMan.h"

namespace N_game {
namespace {

// Shows an effect as soon as its object is there.
class SpawnParticleHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<SpawnParticleHelper>& type) {
    type.base<engine::Component>()
        .required("particlePrefab", &SpawnParticleHelper::_particlePrefab)
        .field("inheretRotation", &SpawnParticleHelper::_inheretRotation)
        .field("stopParticleOnDestroy", &SpawnParticleHelper::_stopParticleOnDestroy);
  }

 protected:
  void onStart() override {
    if (!ParticleMan::singleton()) return;
    _particleGO = &ParticleMan::singleton()->spawnVfx(
        *_particlePrefab, object().worldPosition(),
        _inheretRotation ? object().worldRotation() : engine::noRotation);
  }

  // Particles that are still in the air fly on to their end.
  void onDestroyed() override {
    auto* particles = _stopParticleOnDestroy && _particleGO
                          ? _particleGO->getInChildren<engine::ParticleEmitter>()
                          : nullptr;
    if (!particles) return;
    _particleGO->destroy(particles->duration());
    particles->stop();
  }

 private:
  const engine::Template* _particlePrefab = nullptr;
  bool _inheretRotation = false;
  bool _stopParticleOnDestroy = false;
  engine::Ref<engine::SceneObject> _particleGO;
};
const engine::Registered<SpawnParticleHelper> registered{"SpawnParticleHelper"};

}  // namespace
}  // namespace N_game
