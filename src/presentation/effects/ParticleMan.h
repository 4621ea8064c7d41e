#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class SoundClip;
}

namespace N_game {

class BoardActor;
class BuffDefinition;
struct HeroCollisionData;
struct PegRemovedData;

// Shows the short effects of the board: each a template that ends by itself. Its own pose counts on
// top of the place where it is shown.
class ParticleMan final : public engine::Component {
 public:
  static void describe(engine::Describe<ParticleMan>&);
  static ParticleMan* singleton() { return _singleton.get(); }  // none outside the board

  engine::SceneObject& spawnVfx(const engine::Template& effect, const engine::Vec3& position,
                                const engine::Quat& rotation = engine::noRotation) const;
  engine::SceneObject& spawnVfx(const engine::Template& effect,
                                const BoardActor& targetActor) const;
  const engine::Template* getProjectileCollisionParticlePrefab() const {
    return _defaultProjectileCollisionPrefab;
  }

 protected:
  void onCreated() override { _singleton = this; }
  void onStart() override;
  void onFrame(float time) override { _delayTimer -= time; }

 private:
  void onPegRemoved(const PegRemovedData& removal);
  void onHeroCollision(const HeroCollisionData& hit);
  const engine::Template* contactEffect(const HeroCollisionData& hit) const;

  // Authored
  const engine::Template* _defaultPegScoredPrefab = nullptr;
  const engine::Template* _defaultCollisionPrefab = nullptr;  // points along +x, away from the wall
  const engine::Template* _defaultCollisionWebbedPrefab = nullptr;
  const engine::Template* _defaultProjectileCollisionPrefab = nullptr;
  const BuffDefinition* _webbedBuffDefinition = nullptr;
  float _collisionParticleDelayTime = 0;  // seconds
  const engine::SoundClip* _cushionRampDonkSound = nullptr;

  // Running
  float _delayTimer = 0;
  Subscriptions _events;
  static inline engine::Ref<ParticleMan> _singleton;
};

// Shows an effect that is one unit long, from left to right, between two places: a ray, a thread.
engine::SceneObject& stretchEffect(const engine::Template& effect, const engine::Vec3& from,
                                   const engine::Vec3& to);

}  // namespace N_game
