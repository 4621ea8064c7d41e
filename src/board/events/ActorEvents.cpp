#include "board/events/ActorEvents.h"

#include "board/BoardActor.h"
#include "heroes/DamageInfo.h"

namespace N_game {

ActorHealthModifiedData ActorHealthModifiedData::Create(const DamageInfo& change,
                                                        float previousHealth, float finalHealth,
                                                        float maxHealth) {
  const auto percent = [&](float health) { return maxHealth > 0 ? health / maxHealth * 100 : 0; };
  engine::SceneObject* object = change.damagedSceneObject.get();
  if (!object && change.target) object = &change.target->object();
  return {.reason = change.reason,
          .source = change.source,
          .target = change.target,
          .instigator = change.instigator,
          .targetSceneObject = object,
          .delta = change.amount,
          .finalHealth = finalHealth,
          .prevHealthPercent = percent(previousHealth),
          .finalHealthPercent = percent(finalHealth),
          .damageType = change.type};
}

}  // namespace N_game
