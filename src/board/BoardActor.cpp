#include "board/BoardActor.h"

#include "heroes/HeroBase.h"
#include "save_generated.h"

namespace N_game {

void BoardActor::modifyHealth(E_HealthModificationReason, BoardActor*, BoardActor*, BoardActor*,
                              float healthDelta, engine::SceneObject*, E_DamageType) {
  if (auto* hero = object().get<HeroBase>()) hero->state().modifyHealth(healthDelta);
}

flatbuffers::Offset<N_saveData::BoardActorSaveData> BoardActor::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  const bool isHero = object().get<HeroBase>();
  return N_saveData::CreateBoardActorSaveData(
      builder, isHero ? N_saveData::BoardActorType::Hero : N_saveData::BoardActorType::Invalid);
}

}  // namespace N_game
