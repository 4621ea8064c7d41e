#pragma once

#include "heroes/abilities/AbilityInstance.h"
#include "save/FlatBuffersForward.h"

namespace N_saveData {
struct AbilityCasterSaveData;
}

namespace N_game {

// Holds the abilities that an actor can use, by slot.
class AbilityCaster {
 public:
  explicit AbilityCaster(int slots) : _abilities(slots) {}

  int slotCount() const { return static_cast<int>(_abilities.size()); }
  AbilityInstance* getAbility(int index) const { return _abilities[index].get(); }
  void setAbility(int index, std::shared_ptr<AbilityInstance> ability) {
    _abilities[index] = std::move(ability);
  }

  flatbuffers::Offset<N_saveData::AbilityCasterSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::AbilityCasterSaveData& saved);  // throws unless slots match

 private:
  std::vector<std::shared_ptr<AbilityInstance>> _abilities;
};

}  // namespace N_game
