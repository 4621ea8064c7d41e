#include "app/events/GameEventData.h"

#include "board/BoardActor.h"

namespace N_game {

ActorHealthModifiedData ActorHealthModifiedData::Create(
    E_HealthModificationReason reason, BoardActor* instigator, BoardActor* source,
    BoardActor* target, float delta, float previousHealth, float finalHealth, float maxHealth,
    engine::SceneObject* targetSceneObject, E_DamageType damageType) {
  if (!targetSceneObject && target) targetSceneObject = &target->object();
  return {.reason = reason,
          .source = source,
          .target = target,
          .instigator = instigator,
          .targetSceneObject = targetSceneObject,
          .delta = delta,
          .finalHealth = finalHealth,
          .prevHealthPercent = previousHealth / maxHealth * 100,
          .finalHealthPercent = finalHealth / maxHealth * 100,
          .damageType = damageType};
}

}  // namespace N_game
