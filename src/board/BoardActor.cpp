#include "board/BoardActor.h"

#include "board/PegState.h"
#include "heroes/HeroState.h"
#include "save_generated.h"

namespace N_game {

void BoardActor::setHero(HeroState* hero) { _hero = hero; }
void BoardActor::setPeg(PegState* peg) { _peg = peg; }

void BoardActor::modifyHealth(E_HealthModificationReason reason, BoardActor* instigator,
                              BoardActor* source, BoardActor* target, float healthDelta,
                              engine::SceneObject* targetSceneObject, E_DamageType damageType) {
  if (_hero) {
    _hero->modifyHealth(reason, instigator, source, target, healthDelta, targetSceneObject,
                        damageType);
  }
}

}  // namespace N_game
