#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Listeners.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationPlayer;
class Drawable;
}  // namespace engine

namespace N_application {
class Curve;
}

namespace N_game {

class BoardActor;
class CurveFollowController;
class EnginePhysicsObject;
class SpawnBoardActorAction;
struct ActorPerformHitData;
struct ActorSpawnedData;
struct PegDefeatedData;

// A head that rides a path with a train behind it. Each segment brings on the next one. A segment
// that is struck takes all those behind it along, and the head takes all of them.
class GutWormBitSpawner final : public engine::Component {
 public:
  static void describe(engine::Describe<GutWormBitSpawner>&);

  void initialize(int index, GutWormBitSpawner& spawner, N_application::Curve* curve,
                  float spawnerOffset, int rootPegIndex);
  void selfDestruct();
  void handleParentSelfDestructing() { selfDestruct(); }
  int index() const { return _index; }
  BoardActor* rootActor() const;  // the head, or none

 protected:
  void onCreated() override;
  void onStart() override;
  void onFrame(float) override;
  void onDestroyed() override;

 private:
  static constexpr int lastIndex = 4;

  void onActorSpawned(const ActorSpawnedData& spawning);
  void onActorPerformHit(const ActorPerformHitData& hit);
  void onPegDefeated(const PegDefeatedData& defeat);
  void spawnNext();
  int rememberedLength() const;
  void joinRide(CurveFollowController& lead, N_application::Curve* curve, float spawnerOffset);
  engine::Delegate<> parentListener();

  // Authored
  const SpawnBoardActorAction* _spawnBoardAction = nullptr;
  const SpawnBoardActorAction* _finalSpawnBoardAction = nullptr;  // of the last segment
  engine::Ref<engine::AnimationPlayer> _animation;
  engine::Ref<CurveFollowController> _curveFollowController;
  engine::Ref<engine::Drawable> _renderer;
  engine::Ref<EnginePhysicsObject> _physics;
  float _curveOffsetPerIndex = 0;  // units to the next segment; behind when negative
  int _defaultSortingOrder = 24;
  std::string _hitAnimationName = "worm-baby-hit-head";
  float _selfDestructDelay = 0.5f;  // seconds
  bool _shouldSelfDestruct = false;

  // Running
  engine::Listeners<> OnSelfDestruct;
  engine::Ref<GutWormBitSpawner> _mySpawner;
  engine::Ref<BoardActor> _selfActor;
  int _index = -1;  // of the head; the segments count on from 0
  int _rootPegIndex = -1;
  bool _isSpawningChildActor = false;
  bool _needsDisablePhysics = false;
  bool _isDestructed = false;
  Subscriptions _events;
};

}  // namespace N_game
