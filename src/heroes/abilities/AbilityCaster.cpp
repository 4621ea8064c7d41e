#include "heroes/abilities/AbilityCaster.h"

#include "heroes/items/OwnedRecord.h"

namespace N_game {

flatbuffers::Offset<N_saveData::AbilityCasterSaveData> AbilityCaster::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<AbilityRecord> slots;
  for (const auto& ability : _abilities) slots.emplace_back(ability.get());
  using Stored = flatbuffers::Vector<flatbuffers::Offset<N_saveData::AbilitySaveData>>;
  return N_saveData::CreateAbilityCasterSaveData(
      builder, N_saveData::store<flatbuffers::Offset<Stored>>(builder, slots));
}

void AbilityCaster::deserialize(const N_saveData::AbilityCasterSaveData& saved) {
  std::vector<AbilityRecord> slots;
  N_saveData::restore(saved.Abilities(), slots);
  if (slots.size() != _abilities.size()) {
    throw SaveError("AbilityCaster::deserialize mismatch between stored abilities length (" +
                    std::to_string(slots.size()) + ") and abilities array length (" +
                    std::to_string(_abilities.size()) + ")");
  }
  for (int slot = 0; slot < slotCount(); ++slot) {
    const auto& [ability, level, bonusProperties] = slots[slot];
    if (!ability) continue;
    setAbility(slot, std::make_shared<HeroAbilityInstance>(ability, bonusProperties, level, slot));
  }
}

}  // namespace N_game
