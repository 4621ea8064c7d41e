#include "presentation/effects/ParticleMan.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundSource.h"
#include "heroes/HeroEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/EnginePhysicsObject.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<ParticleMan> registered{"ParticleMan"};

// The harder the bump was, the faster the hero now flies away from it.
float loudnessOf(const HeroCollisionData& hit) {
  constexpr float softest = 0.2f, speedOfTheLoudest = 60;
  const BoardActor* hero = ObjectMan::getHeroActor();
  if (!hero || !hero->physics()) return 1;
  const float speed = glm::dot(hero->physics()->getLinearVelocity(), hit.contactNormal);
  return std::clamp(speed / speedOfTheLoudest, softest, 1.0f);
}

}  // namespace

void ParticleMan::describe(engine::Describe<ParticleMan>& type) {
  using Self = ParticleMan;
  type.base<engine::Component>()
      .field("defaultPegScoredPrefab", &Self::_defaultPegScoredPrefab)
      .field("defaultCollisionPrefab", &Self::_defaultCollisionPrefab)
      .field("defaultCollisionWebbedPrefab", &Self::_defaultCollisionWebbedPrefab)
      .field("defaultProjectileCollisionPrefab", &Self::_defaultProjectileCollisionPrefab)
      .field("webbedBuffDefinition", &Self::_webbedBuffDefinition)
      .field("collisionParticleDelayTime", &Self::_collisionParticleDelayTime)
      .field("cushionRampDonkSound", &Self::_cushionRampDonkSound);
}

void ParticleMan::onStart() {
  _events.join<&ParticleMan::onPegRemoved>(E_GameEvent::EGE_PegRemoved, this);
  _events.join<&ParticleMan::onHeroCollision>(E_GameEvent::EGE_HeroCollision, this);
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

void ParticleMan::onHeroCollision(const HeroCollisionData& hit) {
  if (_delayTimer > 0) return;
  _delayTimer = _collisionParticleDelayTime;
  const engine::Template* effect = contactEffect(hit);
  if (!effect) return;
  const float angle = glm::degrees(std::atan2(hit.contactNormal.y, hit.contactNormal.x));
  const engine::SceneObject& shown =
      engine::current().instantiate(*effect, hit.contactPosition, engine::turned(angle));
  if (auto* sound = shown.get<engine::SoundSource>()) {
    sound->setVolume(sound->volume() * loudnessOf(hit));
  }
}

// Pegs that are alive show their own.
const engine::Template* ParticleMan::contactEffect(const HeroCollisionData& hit) const {
  if (_webbedBuffDefinition &&
      BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), _webbedBuffDefinition, {})) {
    return _defaultCollisionWebbedPrefab;
  }
  const auto* body = hit.collider ? hit.collider->get<EnginePhysicsObject>() : nullptr;
  const std::string kind = body ? body->contextId() : "";
  if (kind == "CushionRamp" && AudioMan::singleton()) {
    AudioMan::singleton()->playSFXClip(_cushionRampDonkSound, 0.9f, 1.1f);
  }
  const PegState* peg = hit.collider ? hit.collider->getInParents<PegState>() : nullptr;
  const bool isShownOtherwise = kind == "NoDefaultDonk" || (peg && peg->isAlive());
  return isShownOtherwise ? nullptr : _defaultCollisionPrefab;
}

engine::SceneObject& stretchEffect(const engine::Template& effect, const engine::Vec3& from,
                                   const engine::Vec3& to) {
  const engine::Vec3 way = to - from;
  engine::SceneObject& shown = engine::current().instantiate(
      effect, (from + to) / 2.0f, engine::turned(glm::degrees(std::atan2(way.y, way.x))));
  shown.setScale({glm::length(way), 1, 1});
  shown.setActive(true);
  return shown;
}

}  // namespace N_game
