#pragma once

#include <LinearMath/btIDebugDraw.h>

namespace N_game {

// Lets the physics library draw its bodies as debug lines.
class PhysicsDebugDrawer final : public btIDebugDraw {
 public:
  void drawWireframes(bool isDrawn);

  void drawLine(const btVector3& from, const btVector3& to, const btVector3& color) override;
  void drawContactPoint(const btVector3& point, const btVector3& normal, btScalar distance, int,
                        const btVector3& color) override;
  void draw3dText(const btVector3&, const char*) override {}
  void reportErrorWarning(const char* text) override;
  void setDebugMode(int mode) override { _debugMode = mode; }
  int getDebugMode() const override { return _debugMode; }

 private:
  int _debugMode = DBG_NoDebug;
};

}  // namespace N_game
