#pragma once

#include "engine/objects/SceneObject.h"

namespace flatbuffers {
class FlatBufferBuilder;
template <class T>
struct Offset;
}  // namespace flatbuffers
namespace N_saveData {
struct BoardActorSaveData;
}

namespace N_game {

ENGINE_ENUM(E_HealthModificationReason, int, INVALID = -1, Spikes = 3)
ENGINE_ENUM(E_DamageType, int, INVALID = -1, Physical)

// What takes part in the board's events. So far only the hero does.
class BoardActor final : public engine::Component {
 public:
  void modifyHealth(E_HealthModificationReason reason, BoardActor* instigator, BoardActor* source,
                    BoardActor* target, float healthDelta, engine::SceneObject* targetGameObject,
                    E_DamageType damageType);

  flatbuffers::Offset<N_saveData::BoardActorSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::BoardActorSaveData*) {}
  void finalizeDeserialization() {}
};

}  // namespace N_game
