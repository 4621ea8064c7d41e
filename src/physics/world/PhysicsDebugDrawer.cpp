#include "physics/world/PhysicsDebugDrawer.h"

#include "engine/draw/DebugLines.h"
#include "engine/system/Log.h"
#include "physics/world/PhysicsExtensions.h"

namespace N_game {

using Convert = N_physics::PhysicsExtensions;

void PhysicsDebugDrawer::drawWireframes(bool isDrawn) {
  _debugMode = isDrawn ? _debugMode | DBG_DrawWireframe : _debugMode & ~DBG_DrawWireframe;
}

void PhysicsDebugDrawer::drawLine(const btVector3& from, const btVector3& to,
                                  const btVector3& color) {
  engine::debugLine(Convert::convert(from), Convert::convert(to),
                    {color.x(), color.y(), color.z(), 1});
}

void PhysicsDebugDrawer::drawContactPoint(const btVector3& point, const btVector3& normal,
                                          btScalar distance, int, const btVector3& color) {
  drawLine(point, point + normal * distance, color);
}

void PhysicsDebugDrawer::reportErrorWarning(const char* text) {
  engine::log().error(std::string("ERROR: ") + text);
}

}  // namespace N_game
