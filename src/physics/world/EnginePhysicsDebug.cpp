#include "physics/world/EnginePhysicsDebug.h"

#include "physics/world/EnginePhysicsWorld.h"
#include "physics/world/PhysicsDebugDrawer.h"

namespace N_game {
namespace {

const engine::Registered<EnginePhysicsDebug> registered{"EnginePhysicsDebug"};

}  // namespace

void EnginePhysicsDebug::describe(engine::Describe<EnginePhysicsDebug>& type) {
  type.base<engine::Component>()
      .field("drawingEnabled", &EnginePhysicsDebug::_drawingEnabled)
      .field("physicsWorldAlias", &EnginePhysicsDebug::_physicsWorldAlias);
}

void EnginePhysicsDebug::onLateFrame(float) {
  if (!_drawingEnabled) return;
  auto* world =
      N_physics::PhysicsWorld::find(EnginePhysicsWorld::getPhysicsWorldId(_physicsWorldAlias));
  if (!world) return;
  PhysicsDebugDrawer drawer;
  drawer.drawWireframes(true);
  world->setDebugDrawer(&drawer);
  world->drawDebugInfo();
  world->setDebugDrawer(nullptr);
}

}  // namespace N_game
