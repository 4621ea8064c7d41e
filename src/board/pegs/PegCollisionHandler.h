#pragma once

#include "engine/objects/Component.h"

namespace N_game {

class EnginePhysicsObject;
class PegState;
struct CollisionInfo;
struct CollisionPair;

// Counts how often the hero still meets a peg that was defeated, so that it is cleared away, and
// frees a hero that came to rest on one. It sits beside each body of the peg that the hero can hit.
class PegCollisionHandler final : public engine::Component {
 public:
  static constexpr float DEAD_HERO_TOUCH_TIME_OUT = 3;  // seconds

  void setPegState(PegState* peg) { _pegState = peg; }

 protected:
  void onCreated() override;
  void onFrame(float dt) override;
  void onDestroyed() override;

 private:
  bool isDead() const;
  void onCollision(const CollisionInfo& collision);
  void onEnter(const CollisionInfo& collision);
  void onExit(const CollisionPair& pair);
  void freeHero();

  engine::Ref<PegState> _pegState;
  engine::Ref<EnginePhysicsObject> _physics;
  float _touchingDeadHeroTimer = 0;
  bool _isTouchingHeroWhileDead = false;
};

}  // namespace N_game
