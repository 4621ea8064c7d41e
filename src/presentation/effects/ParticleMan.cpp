#include "presentation/effects/ParticleMan.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/pegs/PegEvents.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"

namespace N_game {
namespace {

const engine::Registered<ParticleMan> registered{"ParticleMan"};

}  // namespace

void ParticleMan::describe(engine::Describe<ParticleMan>& type) {
  type.base<engine::Component>().field("defaultPegScoredPrefab",
                                       &ParticleMan::_defaultPegScoredPrefab);
}

void ParticleMan::onStart() {
  _events.join<&ParticleMan::onPegRemoved>(E_GameEvent::EGE_PegRemoved, this);
}

engine::SceneObject& ParticleMan::spawnVfx(const engine::Template& effect,
                                           const engine::Vec3& position,
                                           const engine::Quat& rotation) const {
  const engine::SceneObject& authored = effect.prototype();
  return engine::current().instantiate(effect, position + authored.position(),
                                       authored.rotation() * rotation);
}

engine::SceneObject& ParticleMan::spawnVfx(const engine::Template& effect,
                                           const BoardActor& targetActor) const {
  return spawnVfx(effect, targetActor.object().worldPosition());
}

void ParticleMan::onPegRemoved(const PegRemovedData& removal) {
  if (_defaultPegScoredPrefab) spawnVfx(*_defaultPegScoredPrefab, removal.position);
}

}  // namespace N_game
