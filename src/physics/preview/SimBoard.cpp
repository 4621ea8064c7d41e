#include "physics/preview/SimBoard.h"

#include <btBulletDynamicsCommon.h>

#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "physics/launch/FreeFlight.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/EnginePhysicsWorld.h"
#include "physics/world/PhysicsExtensions.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

using N_physics::PhysicsExtensions;
using N_physics::PhysicsObject;
using N_physics::PhysicsWorld;

constexpr float wallX = 60;  // of the walls' surfaces

// To the middle of a hero that touches it; 0 where it is no sphere.
float reachOf(const EnginePhysicsObject* object) {
  const auto* sphere =
      object ? dynamic_cast<const engine::SphereCollider*>(object->collider()) : nullptr;
  if (!sphere) return 0;
  return sphere->radius() * std::abs(object->object().scale().x) + SimParams::ballRadius();
}

}  // namespace

// A flight is looked at from sub-step to sub-step, so the hero is found inside the other by up to a
// unit: the way leads back out.
engine::Vec3 SimContact::firstTouch() const {
  const engine::Vec3 way = heroPosition - heroBefore;
  if (glm::length(way) < 0.00001f) return heroPosition;
  const engine::Vec3 direction = glm::normalize(way);

  if (const float reach = reachOf(other.get())) {
    const engine::Vec3 toOther = otherPosition - heroBefore;
    const float along = glm::dot(toOther, direction);
    const float inside = reach * reach - (glm::dot(toOther, toOther) - along * along);
    return inside < 0 ? heroPosition : heroBefore + direction * (along - std::sqrt(inside));
  }
  const float approach = -glm::dot(direction, normal);
  return approach < 0.1f ? heroPosition : heroPosition + direction * (distance / approach);
}

// --- What stands on the board

SimBoard::SimBoard(std::string worldAlias)
    : _worldAlias(std::move(worldAlias)), _worldId(PhysicsWorld::createWorld()) {
  PhysicsWorld& world = PhysicsWorld::getWorld(_worldId);
  world.setGravity(SimParams::gravity());
  world.setCollisionProcessor([this](float, btDynamicsWorld&, btCollisionDispatcher& dispatcher) {
    onPhysicsTick(dispatcher);
  });
  EnginePhysicsWorld::registerManualPhysicsWorldAlias(_worldAlias, _worldId);
}

SimBoard::~SimBoard() {
  if (EnginePhysicsWorld::getPhysicsWorldId(_worldAlias) == _worldId) {
    EnginePhysicsWorld::unregisterManualPhysicsWorldAlias(_worldAlias);
  }
  PhysicsWorld::freeWorld(_worldId);
}

void SimBoard::Body::measure() {
  position = original->object().worldPosition();
  reach = reachOf(original.get());
}

void SimBoard::add(EnginePhysicsObject& object, int pegIndex, BoardActor* actor) {
  Body body{.original = &object, .pegIndex = pegIndex, .actor = actor};
  body.measure();
  _bodies.push_back(body);
}

void SimBoard::addPeg(int pegIndex, const PegState& peg) {
  removePeg(pegIndex);
  if (!peg.definition()->blocksSimVisualizer) return;
  for (auto* body : peg.object().getAllInChildren<EnginePhysicsObject>(true)) {
    add(*body, pegIndex, nullptr);
  }
}

void SimBoard::addActor(BoardActor& actor) {
  removeActor(actor);
  if (actor.physics()) add(*actor.physics(), noPeg, &actor);
  for (const auto& body : actor.secondaryPhysicsObjects()) {
    if (body) add(*body, noPeg, &actor);
  }
}

void SimBoard::removePeg(int pegIndex) {
  remove([=](const Body& body) { return body.pegIndex == pegIndex; });
}

void SimBoard::removeActor(const BoardActor& actor) {
  remove([&](const Body& body) { return body.actor == &actor; });
}

template <class Test>
void SimBoard::remove(Test&& isGone) {
  std::erase_if(_bodies, [&](const Body& body) {
    if (!isGone(body)) return false;
    if (body.copy) PhysicsObject::freeObject(*body.copy);
    return true;
  });
}

// A body that was made anew, perhaps elsewhere or larger, is copied anew.
void SimBoard::copyBodies() {
  for (Body& body : _bodies) {
    const auto id = body.original ? body.original->physicsObjectId() : N_physics::noPhysics;
    if (id != N_physics::noPhysics && id != body.copiedId) {
      if (body.copy) PhysicsObject::freeObject(*body.copy);
      body.copy = PhysicsObject::getObject(body.original->clonePhysicsObject(_worldId));
      body.copiedId = id;
      body.measure();
    }
    if (body.copy) body.copy->setEnabled(body.original && body.original->isPhysicsEnabled());
  }
}

// --- A flight in the world

void SimBoard::launchHero(EnginePhysicsObject& hero, const engine::Vec3& from,
                          const engine::Vec3& impulse) {
  landHero();
  copyBodies();
  _hero = PhysicsObject::getObject(hero.clonePhysicsObject(_worldId, from));
  _hero->applyCentralImpulse(impulse);
  _heroBefore = _heroPosition = from;
  _isWorldAwake = false;
}

// Most of a flight is through the air. There, only a body that spins needs the physics world.
void SimBoard::glide(int substeps) {
  PhysicsWorld& world = PhysicsWorld::getWorld(_worldId);
  if (_isWorldAwake && _hero->rigidBody().getAngularVelocity().isZero()) {
    N_physics::FreeFlight flight(*_hero);
    flight.step(substeps);
    if (world.isWayFree(*_hero, flight.destination())) return flight.carry(*_hero);
  }
  world.step(static_cast<float>(substeps) * PhysicsWorld::substepDuration);
  _isWorldAwake = true;
}

void SimBoard::launchAsItFlies(EnginePhysicsObject& actor) {
  launchHero(actor, actor.object().worldPosition(), engine::Vec3(0));
  _hero->setLinearVelocity(actor.getLinearVelocity());
}

void SimBoard::landHero() {
  if (_hero) PhysicsObject::freeObject(*_hero);
  _touching = nullptr;
}

std::optional<SimContact> SimBoard::fly(float time) {
  _contact.reset();
  PhysicsWorld::getWorld(_worldId).step(time);
  return _contact;
}

// A contact counts once, however long it lasts.
void SimBoard::onPhysicsTick(btCollisionDispatcher& dispatcher) {
  bool isTouchingStill = false;
  for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
    const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
    if (manifold.getNumContacts() == 0) continue;
    const PhysicsObject& a = PhysicsObject::of(*manifold.getBody0());
    const PhysicsObject& b = PhysicsObject::of(*manifold.getBody1());
    if (&a != _hero.get() && &b != _hero.get()) continue;  // pegs may brush past each other

    const SimContact contact = contactOf(manifold);
    if (contact.other == _touching) {
      isTouchingStill = true;
    } else if (!_contact) {
      _contact = contact;
    }
  }
  if (_contact) {
    _touching = _contact->other;
  } else if (!isTouchingStill) {
    _touching = nullptr;
  }
  _heroBefore = _heroPosition;
  _heroPosition = PhysicsExtensions::convert(_hero->rigidBody().getCenterOfMassPosition());
}

SimContact SimBoard::contactOf(const btPersistentManifold& manifold) const {
  const btManifoldPoint& point = manifold.getContactPoint(0);
  const bool isHeroFirst = &PhysicsObject::of(*manifold.getBody0()) == _hero.get();
  const btCollisionObject& other = *(isHeroFirst ? manifold.getBody1() : manifold.getBody0());
  return {
      .other = PhysicsObject::of(other).sceneObject(),
      .heroBefore = _heroBefore,
      .heroPosition = _heroPosition,
      .otherPosition = PhysicsExtensions::convert(other.getWorldTransform().getOrigin()),
      .normal = PhysicsExtensions::convert(point.m_normalWorldOnB) * (isHeroFirst ? 1.0f : -1.0f),
      .distance = point.getDistance()};
}

// --- A flight past spheres

void SimBoard::followMovingSpheres() {
  for (Body& body : _bodies) {
    if (body.reach == 0 || !body.original) continue;
    if (!body.original->isKinematic() && !body.actor) continue;
    body.position = body.original->object().worldPosition();
  }
}

std::optional<SimContact> SimBoard::touch(const engine::Vec3& from, const engine::Vec3& to) const {
  if (const auto wall = touchWall(from, to)) return wall;
  const Body* nearest = nullptr;
  float nearestDistance2 = std::numeric_limits<float>::max();
  for (const Body& body : _bodies) {
    const engine::Vec3 way = to - body.position;
    const float distance2 = glm::dot(way, way);
    if (distance2 > body.reach * body.reach || distance2 >= nearestDistance2) continue;
    if (!body.original || !body.original->isPhysicsEnabled()) continue;
    nearest = &body;
    nearestDistance2 = distance2;
  }
  if (!nearest) return {};
  return SimContact{.other = nearest->original,
                    .heroBefore = from,
                    .heroPosition = to,
                    .otherPosition = nearest->position};
}

std::optional<SimContact> SimBoard::touchWall(const engine::Vec3& from,
                                              const engine::Vec3& to) const {
  const float radius = SimParams::ballRadius();
  if (std::abs(to.x) + radius <= std::abs(SimParams::wallDistance())) return {};
  const float side = to.x < 0 ? -1 : 1;
  const float way = std::abs(to.x - from.x);
  const float toWall = wallX - radius - side * from.x;
  const float part = way > 0 ? std::clamp(toWall / way, 0.0f, 1.0f) : 1;
  const Game::PhysicsObjects& walls = Game::getDefaultPhysicsObjects();
  const std::size_t index = side < 0 ? 0 : 1;
  return SimContact{.other = index < walls.size() ? walls[index] : nullptr,
                    .heroBefore = from,
                    .heroPosition = glm::mix(from, to, part),
                    .otherPosition = {side * wallX, 0, 0}};
}

}  // namespace N_game
