#pragma once

#include "engine/objects/Life.h"

namespace N_game {

class BoardActor;
class EnginePhysicsObject;

// Each side of a contact: who, and by which of its bodies.
struct ActorCollidedData {
  engine::Ref<BoardActor> actor0, actor1;
  engine::Ref<EnginePhysicsObject> epo0, epo1;
};

struct ActorCollisionOnEnterData {
  engine::Ref<BoardActor> actor0, actor1;
  engine::Ref<EnginePhysicsObject> epo0, epo1;
  bool didActor0Evade = false;
  bool didActor1Evade = false;
};

struct ActorCollisionOnExitData {
  engine::Ref<BoardActor> actor0, actor1;
  engine::Ref<EnginePhysicsObject> epo0, epo1;
};

struct ActorCollisionWithNonActorOnEnterData {
  engine::Ref<BoardActor> actor;
  engine::Ref<EnginePhysicsObject> epo0, epo1;  // the actor's own, the other
};

struct ActorPerformHitData {
  engine::Ref<BoardActor> source, target;  // without both there was no hit
  engine::Ref<EnginePhysicsObject> sourcePhysics, targetPhysics;

  bool isValid() const { return source && target; }
};

}  // namespace N_game
