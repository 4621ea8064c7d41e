// How an actor reports what its bodies touch.

#include "app/events/GameEventDispatcher.h"
#include "app/random/ERandom.h"
#include "board/BoardActor.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/ContactEvents.h"
#include "board/events/ContextNamespace.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/stats/IStatCollection.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

void fire(E_GameEvent event, const EventArgs& data = {}) {
  GameEventDispatcher::fireEvent(event, data);
}

BoardActor* actorOf(const EnginePhysicsObject& physics) {
  return BoardActor::getBoardActorFromChildSceneObject(physics.object());
}

struct HitPairEvents {
  E_GameEvent begin, hit, finalize;
};

// Both hits are told before anyone answers one of them.
void reportHits(const HitPairEvents& events, const ActorPerformHitData& hit0,
                const ActorPerformHitData& hit1) {
  try {
    fire(events.begin);
    if (hit0.isValid()) fire(events.hit, hit0);
    if (hit1.isValid()) fire(events.hit, hit1);
  } catch (...) {
    fire(events.finalize);  // or the board would wait for ever
    throw;
  }
  fire(events.finalize);
}

}  // namespace

// --- Its bodies

// The last one is the primary one.
void BoardActor::takePhysicsObject(EnginePhysicsObject& physics) {
  if (_physics) _secondaryPhysicsObjects.push_back(_physics);
  _physics = &physics;
  setComponentContextEntry(physics.contextId().empty() ? ContextNamespace::KEY_PHYSICSCONTEXTID
                                                       : ContextKey(physics.contextId()),
                           &physics);
  using Physics = EnginePhysicsObject;
  physics.addCollisionListener(Physics::CollisionDelegate::to<&BoardActor::onCollision>(this));
  physics.addOnEnterListener(Physics::OnEnterDelegate::to<&BoardActor::onEnter>(this));
  physics.addOnExitListener(Physics::OnExitDelegate::to<&BoardActor::onExit>(this));
}

void BoardActor::leavePhysicsObject(EnginePhysicsObject* physics) {
  if (!physics) return;
  using Physics = EnginePhysicsObject;
  physics->removeCollisionListener(Physics::CollisionDelegate::to<&BoardActor::onCollision>(this));
  physics->removeOnEnterListener(Physics::OnEnterDelegate::to<&BoardActor::onEnter>(this));
  physics->removeOnExitListener(Physics::OnExitDelegate::to<&BoardActor::onExit>(this));
}

BoardActor* BoardActor::getBoardActorFromChildSceneObject(const engine::SceneObject& child) {
  return child.getInParents<BoardActor>();
}

BoardActor* BoardActor::getOtherActor(const CollisionInfo& collision) {
  return collision.other ? actorOf(*collision.other) : nullptr;
}

EnginePhysicsObject* BoardActor::getMyPhysicsObject(const CollisionPair& pair) const {
  return actorOf(*pair.object0) == this ? pair.object0.get() : pair.object1.get();
}

EnginePhysicsObject* BoardActor::getOtherPhysicsObject(const CollisionPair& pair) const {
  return actorOf(*pair.object0) == this ? pair.object1.get() : pair.object0.get();
}

// --- Hits

bool BoardActor::testEvasion(const BoardActor& actor) {
  const IStatCollection* stats = actor.statCollection();
  const float chance = stats ? stats->getStatValue(Stat::E_Type::EvasionPercentage) : 0;
  return chance > 0 && ERandom::Default.Range(0.0f, 1.0f) < chance / 100;
}

ActorPerformHitData BoardActor::tryConstructHitData(BoardActor& other,
                                                    EnginePhysicsObject* sourcePhysics,
                                                    EnginePhysicsObject* targetPhysics) {
  using Type = BuffDefinition::E_Type;
  for (const Type type : {Type::Blind, Type::Petrified, Type::Webbed}) {
    if (BuffMan::hasBuffApplied(this, type)) return {};
  }
  return {.source = this,
          .target = &other,
          .sourcePhysics = sourcePhysics ? sourcePhysics : _physics.get(),
          .targetPhysics = targetPhysics ? targetPhysics : other._physics.get()};
}

void BoardActor::performHit(BoardActor& target) {
  const ActorPerformHitData hit = tryConstructHitData(target, nullptr, nullptr);
  if (!hit.isValid()) return;
  fire(E_GameEvent::EGE_ActorPerformHit, hit);
  fire(E_GameEvent::EGE_ActorPostPerformHit, hit);
}

void BoardActor::exchangeHits(BoardActor& other, const ActorCollisionOnEnterData& data) {
  ActorPerformHitData hit0, hit1;
  EnginePhysicsObject* const mine = data.epo0.get();
  EnginePhysicsObject* const others = data.epo1.get();
  if (!data.didActor1Evade) hit0 = tryConstructHitData(other, mine, others);
  if (!data.didActor0Evade) hit1 = other.tryConstructHitData(*this, others, mine);
  reportHits({E_GameEvent::EGE_BeginPerformHitPair, E_GameEvent::EGE_ActorPerformHit,
              E_GameEvent::EGE_FinalizePerformHitPair},
             hit0, hit1);
  reportHits({E_GameEvent::EGE_BeginPostPerformHitPair, E_GameEvent::EGE_ActorPostPerformHit,
              E_GameEvent::EGE_FinalizePostPerformHitPair},
             hit0, hit1);
}

// --- Contacts

void BoardActor::onEnter(const CollisionInfo& collision) {
  if (!collision.other || !canCollide()) return;
  BoardActor* other = getOtherActor(collision);
  if (!other) {
    return fire(E_GameEvent::EGE_ActorCollisionWithNonActorOnEnter,
                ActorCollisionWithNonActorOnEnterData{
                    .actor = this, .epo0 = collision.mine, .epo1 = collision.other});
  }
  ActorCollisionOnEnterData data{
      .actor0 = this, .actor1 = other, .epo0 = collision.mine, .epo1 = collision.other};
  auto* coordinator = BoardCollisionCoordinator::singleton();
  if (!coordinator || !coordinator->submitOnEnter(data)) return;

  fire(E_GameEvent::EGE_ActorCollisionPreEvadeTest, data);
  data.didActor0Evade = other->canBeEvaded() && testEvasion(*this);
  data.didActor1Evade = canBeEvaded() && testEvasion(*other);
  if ((data.didActor0Evade && _hero) || (data.didActor1Evade && other->_hero)) {
    fire(E_GameEvent::EGE_HeroEvaded);
  }
  fire(E_GameEvent::EGE_ActorCollisionPreOnEnter, data);
  fire(E_GameEvent::EGE_ActorCollisionOnEnter, data);

  exchangeHits(*other, data);
  fire(E_GameEvent::EGE_ActorCollisionPostOnEnter, data);
}

void BoardActor::onCollision(const CollisionInfo& collision) {
  if (!collision.other || !canCollide()) return;
  BoardActor* other = getOtherActor(collision);
  auto* coordinator = BoardCollisionCoordinator::singleton();
  if (!other || !coordinator) return;
  const ActorCollidedData data{
      .actor0 = this, .actor1 = other, .epo0 = collision.mine, .epo1 = collision.other};
  if (coordinator->submitCollision(data)) fire(E_GameEvent::EGE_ActorCollided, data);
}

void BoardActor::onExit(const CollisionPair& pair) {
  if (!pair.object0 || !pair.object1) return;
  EnginePhysicsObject* others = getOtherPhysicsObject(pair);
  BoardActor* other = actorOf(*others);
  auto* coordinator = BoardCollisionCoordinator::singleton();
  if (!other || !coordinator) return;
  const ActorCollisionOnExitData data{
      .actor0 = this, .actor1 = other, .epo0 = getMyPhysicsObject(pair), .epo1 = others};
  if (coordinator->submitOnExit(data)) fire(E_GameEvent::EGE_ActorCollisionOnExit, data);
}

}  // namespace N_game
