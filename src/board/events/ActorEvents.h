#pragma once

#include <string>

#include "board/DamageTypes.h"
#include "board/pegs/PegReplacePassThroughData.h"
#include "engine/objects/Life.h"

namespace engine {
class SceneObject;
}

namespace N_game {

class BoardActor;
class PegDefinition;
struct DamageInfo;

struct ActorHealthModifiedData {
  static ActorHealthModifiedData Create(const DamageInfo& change, float previousHealth,
                                        float finalHealth, float maxHealth);

  E_HealthModificationReason reason = E_HealthModificationReason::INVALID;
  engine::Ref<BoardActor> source, target, instigator;
  engine::Ref<engine::SceneObject> targetSceneObject;
  float delta = 0;
  float finalHealth = 0;
  float prevHealthPercent = 0;
  float finalHealthPercent = 0;
  E_DamageType damageType = E_DamageType::INVALID;
};

struct ActorManaModifiedData {
  E_ManaModificationReason reason = E_ManaModificationReason::INVALID;
  engine::Ref<BoardActor> source, target, instigator;
  float delta = 0;
  float finalMana = 0;
  float prevHealthPercent = 0;
  float finalHealthPercent = 0;
};

struct ActorDodgedData {
  engine::Ref<BoardActor> actor;
  int dodgedAmount = 0;
};

struct ActorSpawnedData {
  engine::Ref<BoardActor> actor;
  bool needsDramaCamTracking = false;
};

struct ActorRemovedData {
  engine::Ref<BoardActor> actor;
};

struct ProjectileHasCollidedData {
  engine::Ref<BoardActor> projectileActor;
};

struct DestroyActorRequestedData {
  engine::Ref<BoardActor> actor, owner;
  std::string actorContextKey;  // under which the owner remembers it
  const PegDefinition* replacementPegOnRemovalOverride = nullptr;
  PegReplacePassThroughData replacePassThroughData;
  bool alreadySentDefeatMessage = false;
  float delay = 0;  // seconds
  bool updateEnemyPanelUI = false;
};

struct ImmuneActorBlockedDamageData {
  engine::Ref<BoardActor> target;
};

struct ModelFreezeStateChangedData {
  engine::Ref<BoardActor> modelActor;
  bool isFrozen = false;
};

struct BloomConsumedData {
  engine::Ref<BoardActor> target;
};

struct PotionImpCollisionData {
  engine::Ref<BoardActor> perchActor;
};

struct ShockDamageDealtData {
  int amount = 0;
};

struct LaunchedThornbirdsData {  // by one throw
  int count = 0;
};

}  // namespace N_game
