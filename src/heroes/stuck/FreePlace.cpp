#include "heroes/stuck/FreePlace.h"

#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "physics/world/ColliderSpace.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

constexpr float farthest = 20;  // units
constexpr int directions = 12;  // that are tried at each distance

bool isWithinPeg(const engine::Vec3& position, float radius) {
  const auto holds = [&](const PegState* peg) {
    const EnginePhysicsObject* physics = peg->boardActor() ? peg->boardActor()->physics() : nullptr;
    const engine::Collider* collider = physics ? physics->collider() : nullptr;
    return collider && ColliderSpace::touches(*collider, position, radius);
  };
  const ObjectMan::Pegs pegs = ObjectMan::getPegs();
  return std::any_of(pegs.begin(), pegs.end(), holds);
}

bool isBetweenWalls(const engine::Vec3& position, float radius) {
  return std::abs(position.x) + radius < std::abs(SimParams::wallDistance());
}

}  // namespace

engine::Vec3 findFreePlace(const engine::Vec3& position, float radius) {
  if (!isWithinPeg(position, radius * 0.7f)) return position;
  for (float distance = 1; distance <= farthest; ++distance) {
    for (int i = 0; i < directions; ++i) {
      const engine::Vec3 way = engine::turned(360.0f * i / directions) * engine::Vec3(0, 1, 0);
      const engine::Vec3 place = position + way * distance;
      if (isBetweenWalls(place, radius) && !isWithinPeg(place, radius)) return place;
    }
  }
  return position;
}

}  // namespace N_game
