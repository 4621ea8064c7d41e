#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class BoardActor;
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

 protected:
  void onCreated() override { _singleton = this; }
  void onStart() override;

 private:
  void onPegRemoved(const PegRemovedData& removal);

  const engine::Template* _defaultPegScoredPrefab = nullptr;
  Subscriptions _events;
  static inline engine::Ref<ParticleMan> _singleton;
};

}  // namespace N_game
