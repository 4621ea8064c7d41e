#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

// Points an object's own right at a place on the board.
inline void aimAt(engine::SceneObject& turned, const engine::Vec3& target) {
  const engine::Vec3 way = engine::directionOf(target - turned.worldPosition());
  turned.setWorldRotation(engine::turned(glm::degrees(std::atan2(way.y, way.x))));
}

}  // namespace N_game
