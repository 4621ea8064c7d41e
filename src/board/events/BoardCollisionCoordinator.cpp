#include "board/events/BoardCollisionCoordinator.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/events/ContactEvents.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"

namespace N_game {

void BoardCollisionCoordinator::describe(engine::Describe<BoardCollisionCoordinator>& type) {
  type.base<engine::Component>().frameOrder(engine::FrameOrder::Board);
}

BoardCollisionCoordinator::CollisionPair::CollisionPair(const BoardActor* first,
                                                        const BoardActor* second)
    : actor0(std::min(first, second, std::less<>())),
      actor1(std::max(first, second, std::less<>())) {}

float BoardCollisionCoordinator::CollisionPair::cooldown() const {
  return std::max(actor0->collisionCooldown(), actor1->collisionCooldown());
}

void BoardCollisionCoordinator::onCreated() {
  _singleton = this;
  _events.join<&BoardCollisionCoordinator::onGameInitialized>(E_GameEvent::EGE_GameInitialized,
                                                              this);
}

void BoardCollisionCoordinator::onDestroyed() {
  _events.leave();
  if (_singleton == this) _singleton = nullptr;  // a newer one may have taken the place
}

bool BoardCollisionCoordinator::isCooling(const Cooldowns& cooldowns, const CollisionPair& pair) {
  return std::any_of(cooldowns.begin(), cooldowns.end(),
                     [&](const Cooldown& cooldown) { return cooldown.pair == pair; });
}

bool BoardCollisionCoordinator::submitOnEnter(const ActorCollisionOnEnterData& data) {
  const CollisionPair pair(data.actor0.get(), data.actor1.get());
  const bool isTouching = N_extensions::ListEx::Contains(_onEnterPairs, pair);
  if (isTouching || isCooling(_enterCooldownMap, pair)) return false;
  _onEnterPairs.push_back(pair);
  _enterCooldownMap.push_back({pair, pair.cooldown()});
  return true;
}

bool BoardCollisionCoordinator::submitCollision(const ActorCollidedData& data) {
  const CollisionPair pair(data.actor0.get(), data.actor1.get());
  if (isCooling(_collisionCooldownMap, pair)) return false;
  _collisionCooldownMap.push_back({pair, pair.cooldown()});
  return true;
}

bool BoardCollisionCoordinator::submitOnExit(const ActorCollisionOnExitData& data) {
  return std::erase(_onEnterPairs, CollisionPair(data.actor0.get(), data.actor1.get())) > 0;
}

// A pair without a cooldown is free again with the next frame, even while time stands still.
void BoardCollisionCoordinator::onFrame(float time) {
  const float passed = SimulationTime::getDeltaSimulationTime(time);
  for (Cooldowns* cooldowns : {&_collisionCooldownMap, &_enterCooldownMap}) {
    std::erase_if(*cooldowns, [&](Cooldown& cooldown) { return (cooldown.time -= passed) <= 0; });
  }
}

void BoardCollisionCoordinator::forget(const BoardActor& actor) {
  std::erase_if(_onEnterPairs, [&](const CollisionPair& pair) { return pair.has(actor); });
  for (Cooldowns* cooldowns : {&_collisionCooldownMap, &_enterCooldownMap}) {
    std::erase_if(*cooldowns, [&](const Cooldown& cooldown) { return cooldown.pair.has(actor); });
  }
}

void BoardCollisionCoordinator::reset() {
  _collisionCooldownMap.clear();
  _enterCooldownMap.clear();
  _onEnterPairs.clear();
}

}  // namespace N_game
