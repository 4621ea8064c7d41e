#include "heroes/dryad/CheapThornBirdController.h"

#include "app/Angles.h"
#include "app/ListEx.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroBase.h"
#include "heroes/actions/Action.h"
#include "heroes/dryad/SproutManager.h"
#include "monsters/projectiles/ProjectileController.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

using engine::Vec3;
using Keys = ContextNamespace;

const engine::Registered<CheapThornBirdController> registered{"CheapThornBirdController"};

SproutManager* registry() {
  const HeroBase* hero = ObjectMan::getHeroBase();
  return hero ? hero->sproutManager() : nullptr;
}

// Upright also when it flies to the left.
void mirror(engine::SceneObject& object, float x) {
  const Vec3& scale = object.scale();
  if (x < 0) {
    if (scale.x > 0) object.setScale({1, -1, 1});
  } else if (scale.x < 0 || scale.y < 0) {
    object.setScale(Vec3(1));
  }
}

bool canBeStung(const PegState& peg) {
  return !(peg.model() && peg.model()->ignoreCollisions()) && peg.isColliderEnabled();
}

}  // namespace

void CheapProjectileConditionActionPair::describe(
    engine::Describe<CheapProjectileConditionActionPair>& type) {
  using Self = CheapProjectileConditionActionPair;
  type.required("condition", &Self::condition).required("actions", &Self::actions);
}

void CheapThornBirdController::describe(engine::Describe<CheapThornBirdController>& type) {
  using Self = CheapThornBirdController;
  type.base<engine::Component>()
      .required("speed", &Self::_speed)
      .required("radius", &Self::_radius)
      .field("destroyParticles", &Self::_destroyParticles)
      .required("cheapTriggerBlocks", &Self::_cheapTriggerBlocks)
      .field("fireSound", &Self::_fireSound)
      .field("hitMonsterSound", &Self::_hitMonsterSound)
      .field("volume", &Self::_volume)
      .field("pegsToNotDestroySelfWhenHit", &Self::_pegsToNotDestroySelfWhenHit);
}

void CheapThornBirdController::getStats(std::vector<const Stat*>& stats) const {
  for (const auto& [condition, actions] : _cheapTriggerBlocks) {
    for (const Action* action : actions) action->getStats(stats);
  }
}

void CheapThornBirdController::onStart() {
  takeDirection();
  playSound(_fireSound);
  if (SproutManager* birds = registry()) birds->trackThornBird(*this);
}

void CheapThornBirdController::onDestroyed() {
  if (SproutManager* birds = registry()) birds->removeThornBird(*this);
}

void CheapThornBirdController::takeDirection() {
  _direction = object().worldRotation() * Vec3(1, 0, 0);
  mirror(object(), _direction.x);
}

void CheapThornBirdController::updateDirection(const engine::Vec2& newDirection) {
  object().setRotation(facing(newDirection));
  takeDirection();
}

void CheapThornBirdController::playSound(const engine::SoundClip* clip) const {
  AudioMan* audio = AudioMan::singleton();
  if (audio && clip) audio->playSFXClip(clip, 0.9f, 1.1f, _volume, false);
}

// --- Its flight

void CheapThornBirdController::onFrame(float time) {
  if (_needsDestroy) {
    ProjectileController::showEnd(_destroyParticles, object());
    return object().destroyNow();
  }
  const float step = _speed * SimulationTime::getDeltaSimulationTime(time);
  const Vec3 position = object().worldPosition() + _direction * step;
  object().setWorldPosition(position);
  if (ProjectileController::isOutsideWorld(position)) {
    _needsDestroy = true;
  } else {
    checkPegs();
  }
}

// It may hit several before it ends.
void CheapThornBirdController::checkPegs() {
  for (PegState* peg : ObjectMan::getPegs()) {
    checkCollision(peg->object().worldPosition(), peg->getRadius(), *peg);
    if (_needsDestroy) continue;
    for (const auto& body : peg->boardActor()->secondaryPhysicsObjects()) {
      const auto* sphere =
          body ? dynamic_cast<const engine::SphereCollider*>(body->collider()) : nullptr;
      if (!sphere || sphere->radius() <= 0) continue;
      checkCollision(sphere->object().worldPosition(), sphere->radius(), *peg);
    }
  }
}

void CheapThornBirdController::checkCollision(const Vec3& position, float radiusToCheck,
                                              const PegState& peg) {
  const Vec3 way = position - object().worldPosition();
  const float reach = _radius + radiusToCheck;
  if (glm::dot(way, way) < reach * reach && canBeStung(peg)) hit(peg);  // few are that near
}

void CheapThornBirdController::hit(const PegState& peg) {
  const engine::Ref<BoardActor> hero = ObjectMan::getHeroActor();
  BoardEventContext context;
  context.set(Keys::KEY_OTHER, engine::Ref<BoardActor>(peg.boardActor()));
  context.set(Keys::KEY_SOURCE, hero);
  context.set(Keys::KEY_INSTIGATOR, hero);
  context.set(Keys::KEY_LEVEL, _level);
  const bool fliesOn =
      N_extensions::ListEx::Contains(_pegsToNotDestroySelfWhenHit, peg.definition());
  const bool isMonster = peg.isMonster();
  for (const auto& [condition, actions] : _cheapTriggerBlocks) {
    if (!condition->evaluate(context)) continue;
    for (const Action* action : actions) action->trigger(context);
  }
  if (fliesOn) return;
  _needsDestroy = true;
  if (isMonster) playSound(_hitMonsterSound);
}

}  // namespace N_game
