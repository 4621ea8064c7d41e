#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "physics/world/CollisionGroup.h"
#include "physics/world/CollisionInfo.h"

namespace engine {
class ParticleEmitter;
}

namespace N_game {

class BoardActor;
class Stat;

// Something thrown: it starts off along its own x axis, turns to where it flies, and ends with an
// effect where it strikes what it is meant to, or beyond the board.
class ProjectileController : public engine::Component {
 public:
  static void describe(engine::Describe<ProjectileController>&);

  virtual void getStats(std::vector<const Stat*>&) const {}  // the amounts that it does
  void setHitDestroyOnCollisionTarget() { _hitDestroyOnCollisionTarget = true; }
  bool isPositionInsideCollider(const engine::Vec3& position) const;  // or as good as

  // For whatever else is thrown. Without an effect of its own it ends as ParticleMan has it for
  // all.
  static bool isOutsideWorld(const engine::Vec3& position);
  static void showEnd(const engine::Template* effect, const engine::SceneObject& thrown);

 protected:
  void onStart() override;
  virtual bool needsDestroy() const {
    return _hitDestroyOnCollisionTarget || _traveledOutsideWorld || _destroyRequested;
  }
  virtual void handleCollision(const CollisionInfo&) {}
  void onFrame(float dt) override;
  void onDestroyed() override;

  BoardActor* boardActor() const { return _boardActor.get(); }
  EnginePhysicsObject* epo() const { return _epo.get(); }
  float speed() const { return _speed; }
  void stopRotating() { _shouldRotateToFaceDirection = false; }

 private:
  void end();
  void faceDirection();
  void onCollision(const CollisionInfo& info);
  void onSnowballCleared() { _destroyRequested |= _attachedToHero; }

  // Authored
  engine::Ref<EnginePhysicsObject> _epo;  // none: its object's own
  float _speed = 0;                       // as an impulse
  bool _shouldDestroyOutsideWorld = false;
  std::vector<CollisionGroup> _shouldDestroyOnCollisionWith;
  bool _shouldRotateToFaceDirection = false;
  bool _flipIfDirectionIsLeft = false;
  const engine::Template* _destroyGOToSpawn = nullptr;  // none: as ParticleMan has it for all
  engine::Ref<engine::ParticleEmitter> _particlesToDisableOnCollision;

  // Running
  engine::Ref<BoardActor> _boardActor;  // none: nobody hears of it
  bool _hitDestroyOnCollisionTarget = false;
  bool _traveledOutsideWorld = false;
  bool _attachedToHero = false;
  bool _destroyRequested = false;
  Subscriptions _events;
};

}  // namespace N_game
