#include "physics/EnginePhysicsWorld.h"

#include <btBulletDynamicsCommon.h>

#include <map>

#include "engine/objects/SceneObject.h"
#include "engine/system/Log.h"
#include "physics/EnginePhysicsObject.h"
#include "physics/PhysicsExtensions.h"
#include "physics/SimulationTime.h"
#include "run/RuleDefinition.h"
#include "run/RuleMan.h"

namespace N_game {
namespace {

using N_physics::PhysicsExtensions;
using N_physics::PhysicsId;
using N_physics::PhysicsObject;
using N_physics::PhysicsWorld;

const engine::Registered<EnginePhysicsWorld> registered{"EnginePhysicsWorld"};

std::map<std::string, PhysicsId> worldOfAlias;
std::map<PhysicsId, EnginePhysicsWorld*> componentOfWorld;
std::string defaultAlias;

bool contains(const std::vector<CollisionPair>& pairs, const CollisionPair& pair) {
  return std::find(pairs.begin(), pairs.end(), pair) != pairs.end();
}

bool skips(const EnginePhysicsObject& a, const EnginePhysicsObject& b) {
  const std::vector<CollisionGroup>& skipped = a.skipCollisionCallbacks();
  return std::find(skipped.begin(), skipped.end(), b.collisionGroup()) != skipped.end();
}

std::string nameOf(const engine::Ref<EnginePhysicsObject>& body) {
  return body ? body->object().name() : "(gone)";
}

// What one listener does wrong costs the rest of its contact, and nobody else's.
template <class Work>
void guard(const engine::Ref<EnginePhysicsObject>& a, const engine::Ref<EnginePhysicsObject>& b,
           Work&& work) {
  try {
    work();
  } catch (const std::exception& error) {
    engine::log().error("The contact of " + nameOf(a) + " and " + nameOf(b) +
                        " failed: " + error.what());
  }
}

}  // namespace

CollisionPair::CollisionPair(EnginePhysicsObject* first, EnginePhysicsObject* second, bool skips)
    : object0(first),
      object1(second),
      shouldSkip(skips),
      objectId0(first ? first->physicsObjectId() : N_physics::noPhysics),
      objectId1(second ? second->physicsObjectId() : N_physics::noPhysics) {}

void EnginePhysicsWorld::describe(engine::Describe<EnginePhysicsWorld>& type) {
  using Self = EnginePhysicsWorld;
  type.base<engine::Component>()
      .frameOrder(engine::FrameOrder::Physics)
      .field("isDefaultPhysicsWorld", &Self::_isDefaultPhysicsWorld)
      .required("alias", &Self::_alias)
      .required("gravity", &Self::_gravity)
      .field("respectRuleDrivenGravityOverride", &Self::_respectRuleDrivenGravityOverride);
}

// --- Aliases
// --------------------------------------------------------------------------------------

const std::string& EnginePhysicsWorld::DefaultPhysicsWorldAlias() { return defaultAlias; }

PhysicsId EnginePhysicsWorld::getPhysicsWorldId(const std::string& alias) {
  const auto found = worldOfAlias.find(alias);
  return found == worldOfAlias.end() ? N_physics::noPhysics : found->second;
}

void EnginePhysicsWorld::registerManualPhysicsWorldAlias(const std::string& alias,
                                                         PhysicsId worldId) {
  worldOfAlias[alias] = worldId;
}

void EnginePhysicsWorld::unregisterManualPhysicsWorldAlias(const std::string& alias) {
  worldOfAlias.erase(alias);
}

EnginePhysicsWorld* EnginePhysicsWorld::getEnginePhysicsWorld(PhysicsId id) {
  const auto found = componentOfWorld.find(id);
  return found == componentOfWorld.end() ? nullptr : found->second;
}

PhysicsWorld* EnginePhysicsWorld::operator[](const std::string& alias) const {
  return PhysicsWorld::find(getPhysicsWorldId(alias));
}

// --- The world
// ------------------------------------------------------------------------------------

void EnginePhysicsWorld::onCreated() {
  if (_isDefaultPhysicsWorld) defaultAlias = _alias;
  _id = PhysicsWorld::createWorld();
  componentOfWorld[_id] = this;
  worldOfAlias[_alias] = _id;
  PhysicsWorld::getWorld(_id).setCollisionProcessor(
      [this](float, btDynamicsWorld&, btCollisionDispatcher& dispatcher) {
        onPhysicsTick(dispatcher);
      });
  if (!_respectRuleDrivenGravityOverride || !RuleMan::singleton()) return;
  RuleMan::singleton()->forEachActiveRule([this](const RuleDefinition& rule) {
    if (rule.shouldOverrideGravity) _gravity = rule.gravityOverrideValue;
  });
}

void EnginePhysicsWorld::onFrame(float time) {
  PhysicsWorld& world = PhysicsWorld::getWorld(_id);
  const engine::Vec3 change = _gravity - _cachedGravity;
  if (_startUp || glm::dot(change, change) >= 1e-10f) {
    _startUp = false;
    _cachedGravity = _gravity;
    world.setGravity(_gravity);
  }
  world.step(SimulationTime::getDeltaSimulationTime(time));
}

// A newer world may have taken the alias already.
void EnginePhysicsWorld::onDestroyed() {
  componentOfWorld.erase(_id);
  if (getPhysicsWorldId(_alias) == _id) {
    worldOfAlias.erase(_alias);
    if (_isDefaultPhysicsWorld && defaultAlias == _alias) defaultAlias.clear();
  }
  PhysicsWorld::freeWorld(std::exchange(_id, N_physics::noPhysics));
}

// --- Contacts
// -------------------------------------------------------------------------------------

CollisionInfo EnginePhysicsWorld::createAIntoBCollisionInfo(const btManifoldPoint& point,
                                                            EnginePhysicsObject& a,
                                                            EnginePhysicsObject& b) {
  return {&a,
          &b,
          {PhysicsExtensions::convert(point.getPositionWorldOnB()),
           PhysicsExtensions::convert(point.m_normalWorldOnB)}};
}

CollisionInfo EnginePhysicsWorld::createBIntoACollisionInfo(const btManifoldPoint& point,
                                                            EnginePhysicsObject& a,
                                                            EnginePhysicsObject& b) {
  return {&b,
          &a,
          {PhysicsExtensions::convert(point.getPositionWorldOnA()),
           PhysicsExtensions::convert(-point.m_normalWorldOnB)}};
}

// Listeners may free bodies, and with them manifolds: each is read before anybody is called.
void EnginePhysicsWorld::onPhysicsTick(btCollisionDispatcher& dispatcher) {
  _collisionPairsThisFrame.clear();
  for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
    const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
    if (manifold.getNumContacts() == 0) continue;
    EnginePhysicsObject* a = PhysicsObject::of(*manifold.getBody0()).sceneObject();
    EnginePhysicsObject* b = PhysicsObject::of(*manifold.getBody1()).sceneObject();
    if (a && b) beginContact(manifold.getContactPoint(0), *a, *b);
  }
  endContacts();
}

void EnginePhysicsWorld::beginContact(const btManifoldPoint& point, EnginePhysicsObject& a,
                                      EnginePhysicsObject& b) {
  const CollisionPair pair(&a, &b, skips(a, b) || skips(b, a));
  _collisionPairsThisFrame.push_back(pair);
  if (contains(_overlappingPairs, pair)) return;
  _overlappingPairs.push_back(pair);

  const CollisionInfo infoOfA = createAIntoBCollisionInfo(point, a, b);
  const CollisionInfo infoOfB = createBIntoACollisionInfo(point, a, b);
  guard(pair.object0, pair.object1, [&] {
    if (pair.shouldSkip) {
      a.onSkippedCollision(infoOfA);
      b.onSkippedCollision(infoOfB);
    } else {
      a.onEnter(infoOfA);
      b.onEnter(infoOfB);
      a.onCollision(infoOfA);
      b.onCollision(infoOfB);
    }
  });
}

// A body that was freed has no manifold any more, and so ends its contacts.
void EnginePhysicsWorld::endContacts() {
  for (std::size_t i = 0; i < _overlappingPairs.size(); ++i) {
    const CollisionPair pair = _overlappingPairs[i];
    const bool isSeen = contains(_collisionPairsThisFrame, pair);
    if (isSeen && pair.object0 && pair.object1) continue;
    _removeList.push_back(pair);
    if (isSeen || pair.shouldSkip) continue;
    guard(pair.object0, pair.object1, [&] {
      if (pair.object0) pair.object0->onExit(pair);
      if (pair.object1) pair.object1->onExit(pair);
    });
  }
  for (const CollisionPair& pair : _removeList) std::erase(_overlappingPairs, pair);
  _removeList.clear();
  _collisionPairsThisFrame.clear();
}

bool EnginePhysicsWorld::isOverlappingSomething(PhysicsId worldId,
                                                const EnginePhysicsObject& object) {
  const EnginePhysicsWorld* world = getEnginePhysicsWorld(worldId);
  if (!world) return false;
  const auto& pairs = world->_overlappingPairs;
  return std::any_of(pairs.begin(), pairs.end(), [&](const CollisionPair& pair) {
    return pair.object0 == &object || pair.object1 == &object;
  });
}

void EnginePhysicsWorld::printOverlaps(PhysicsId worldId) {
  const EnginePhysicsWorld* world = getEnginePhysicsWorld(worldId);
  if (!world) return;
  for (const CollisionPair& pair : world->_overlappingPairs) {
    engine::log().info(" OVERLAP " + nameOf(pair.object0) + " & " + nameOf(pair.object1));
  }
}

}  // namespace N_game
