#include "physics/world/ColliderSpace.h"

#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

#include "engine/objects/SceneObject.h"
#include "physics/world/ConvexCollider.h"
#include "physics/world/PlaneCollider.h"

namespace N_game {
namespace {

using engine::Vec3;

// In the space of the collider's object.
Vec3 closestInSphere(float radius, const Vec3& position) {
  const float distance = glm::length(position);
  return distance > radius ? position * (radius / distance) : position;
}

Vec3 closestInBox(const Vec3& halfLengths, const Vec3& position) {
  return glm::clamp(position, -halfLengths, halfLengths);
}

Vec3 closestBelowPlane(const PlaneCollider& plane, const Vec3& position) {
  const float height = glm::dot(plane.normal(), position) - plane.distanceFromOrigin();
  return position - plane.normal() * std::max(height, 0.0f);
}

Vec3 closestInHull(const std::vector<Vec3>& points, const Vec3& position) {
  btConvexHullShape hull;
  hull.setMargin(0);
  for (const Vec3& point : points) hull.addPoint({point.x, point.y, point.z});
  btGjkEpaSolver2::sResults found;
  const btVector3 at(position.x, position.y, position.z);
  const float distance =
      btGjkEpaSolver2::SignedDistance(at, 0, &hull, btTransform::getIdentity(), found);
  if (distance <= 0 || found.status != btGjkEpaSolver2::sResults::Separated) return position;
  const btVector3& nearest = found.witnesses[0];
  return {nearest.x(), nearest.y(), nearest.z()};
}

}  // namespace

Vec3 ColliderSpace::closestPoint(const engine::Collider& collider, const Vec3& position) {
  const engine::SceneObject& object = collider.object();
  const Vec3 centre = object.worldPosition();
  const engine::Quat rotation = object.worldRotation();
  const Vec3 scale = glm::abs(object.scale());
  const Vec3 local = glm::inverse(rotation) * (position - centre);
  Vec3 nearest = local;
  if (const auto* sphere = dynamic_cast<const engine::SphereCollider*>(&collider)) {
    nearest = closestInSphere(sphere->radius() * scale.x, local);
  } else if (const auto* box = dynamic_cast<const engine::BoxCollider*>(&collider)) {
    nearest = closestInBox(box->size() * scale * 0.5f, local);
  } else if (const auto* plane = dynamic_cast<const PlaneCollider*>(&collider)) {
    nearest = closestBelowPlane(*plane, local);
  } else if (const auto* hull = dynamic_cast<const ConvexCollider*>(&collider)) {
    nearest = closestInHull(hull->points(), local);
  }
  return centre + rotation * nearest;
}

bool ColliderSpace::touches(const engine::Collider& collider, const Vec3& position, float radius) {
  if (!collider.isRunning()) return false;
  const Vec3 way = closestPoint(collider, position) - position;
  return glm::dot(way, way) <= radius * radius;
}

}  // namespace N_game
