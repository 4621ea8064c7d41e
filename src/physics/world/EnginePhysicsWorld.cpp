#include "physics/world/EnginePhysicsWorld.h"

#include <btBulletDynamicsCommon.h>

#include <map>

#include "engine/objects/SceneObject.h"
#include "engine/system/Log.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/PhysicsExtensions.h"
#include "physics/world/SimulationTime.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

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

bool skips(const EnginePhysicsObject& a, const EnginePhysicsObject& b) {
  const std::vector<CollisionGroup>& skipped = a.skipCollisionCallbacks();
  return std::find(skipped.begin(), skipped.end(), b.collisionGroup()) != skipped.end();
}

std::string nameOf(const engine::Ref<EnginePhysicsObject>& body) {
  return body ? body->object().name() : "(gone)";
}

// When a listener throws, the rest of this contact's calls are left out, but no other contact's.
template <class Work>
void guard(const CollisionPair& pair, Work&& work) {
  try {
    work();
  } catch (const std::exception& error) {
    engine::log().exception("The contact of " + nameOf(pair.object0) + " and " +
                            nameOf(pair.object1) + " failed: " + error.what());
  }
}

bool isBefore(const CollisionPair& a, const CollisionPair& b) {
  return std::minmax(a.objectId0, a.objectId1) < std::minmax(b.objectId0, b.objectId1);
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
      .field("respectRuleDrivenGravityOverride", &Self::_respectRuleDrivenGravityOverride)
      .check<&Self::check>();
}

void EnginePhysicsWorld::check(const engine::Value& where) const {
  if (_alias.empty()) where.fail("bodies find their world by its alias, and this one is empty");
}

// --- Aliases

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

void EnginePhysicsWorld::onCreated() {
  if (_isDefaultPhysicsWorld) defaultAlias = _alias;
  _id = PhysicsWorld::createWorld();
  componentOfWorld[_id] = this;
  worldOfAlias[_alias] = _id;
  PhysicsWorld::getWorld(_id).setCollisionProcessor(
      [this](float, btDynamicsWorld&, btCollisionDispatcher& dispatcher) {
        onPhysicsTick(dispatcher);
      });
  if (!_respectRuleDrivenGravityOverride) return;
  const engine::Vec3* gravity =
      RuleMan::last(&RuleDefinition::shouldOverrideGravity, &RuleDefinition::gravityOverrideValue);
  if (gravity) _gravity = *gravity;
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

// Listeners may free bodies, and with them contacts: all are read before anybody is called.
void EnginePhysicsWorld::onPhysicsTick(btCollisionDispatcher& dispatcher) {
  readContacts(dispatcher);
  for (const NewContact& contact : _newContacts) beginContact(contact);
  endContacts();
}

void EnginePhysicsWorld::readContacts(btCollisionDispatcher& dispatcher) {
  _newContacts.clear();
  for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
    const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
    if (manifold.getNumContacts() == 0) continue;
    EnginePhysicsObject* a = PhysicsObject::of(*manifold.getBody0()).sceneObject();
    EnginePhysicsObject* b = PhysicsObject::of(*manifold.getBody1()).sceneObject();
    if (!a || !b) continue;
    const CollisionPair pair(a, b);
    const auto overlap = placeOf(pair);
    if (overlap != _overlaps.end() && overlap->pair == pair) {
      overlap->isSeen = true;
    } else {
      const btManifoldPoint& point = manifold.getContactPoint(0);
      _newContacts.push_back({pair, createAIntoBCollisionInfo(point, *a, *b),
                              createBIntoACollisionInfo(point, *a, *b)});
    }
  }
}

std::vector<EnginePhysicsWorld::Overlap>::iterator EnginePhysicsWorld::placeOf(
    const CollisionPair& pair) {
  return std::lower_bound(_overlaps.begin(), _overlaps.end(), pair,
                          [](const Overlap& overlap, const CollisionPair& pair) {
                            return isBefore(overlap.pair, pair);
                          });
}

void EnginePhysicsWorld::beginContact(const NewContact& contact) {
  EnginePhysicsObject* a = contact.pair.object0.get();
  EnginePhysicsObject* b = contact.pair.object1.get();
  const auto areBothThere = [&] { return contact.pair.object0 && contact.pair.object1; };
  // A listener of an earlier contact may have taken a body.
  if (!areBothThere() || CollisionPair(a, b) != contact.pair) return;
  const CollisionPair pair(a, b, skips(*a, *b) || skips(*b, *a));
  _overlaps.insert(placeOf(pair), {pair});

  const auto tellBoth = [&](void (EnginePhysicsObject::*what)(const CollisionInfo&)) {
    if (areBothThere()) (a->*what)(contact.infoOfA);
    if (areBothThere()) (b->*what)(contact.infoOfB);
  };
  guard(pair, [&] {
    if (pair.shouldSkip) return tellBoth(&EnginePhysicsObject::onSkippedCollision);
    tellBoth(&EnginePhysicsObject::onEnter);
    tellBoth(&EnginePhysicsObject::onCollision);
  });
}

// A body that was freed has no contacts any more, and so they end.
void EnginePhysicsWorld::endContacts() {
  for (const auto& [pair, isSeen] : _overlaps) {
    if (isSeen || pair.shouldSkip) continue;
    guard(pair, [&pair = pair] {
      if (pair.object0) pair.object0->onExit(pair);
      if (pair.object1) pair.object1->onExit(pair);
    });
  }
  std::erase_if(_overlaps, [](Overlap& overlap) {
    return !std::exchange(overlap.isSeen, false) || !overlap.pair.object0 || !overlap.pair.object1;
  });
}

bool EnginePhysicsWorld::isOverlappingSomething(PhysicsId worldId,
                                                const EnginePhysicsObject& object) {
  const EnginePhysicsWorld* world = getEnginePhysicsWorld(worldId);
  if (!world) return false;
  const auto& overlaps = world->_overlaps;
  return std::any_of(overlaps.begin(), overlaps.end(), [&](const Overlap& overlap) {
    return overlap.pair.object0 == &object || overlap.pair.object1 == &object;
  });
}

void EnginePhysicsWorld::printOverlaps(PhysicsId worldId) {
  const EnginePhysicsWorld* world = getEnginePhysicsWorld(worldId);
  if (!world) return;
  for (const auto& [pair, isSeen] : world->_overlaps) {
    engine::log().info(" OVERLAP " + nameOf(pair.object0) + " & " + nameOf(pair.object1));
  }
}

}  // namespace N_game
