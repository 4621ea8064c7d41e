#pragma once

#include "hero_generated.h"
#include "heroes/abilities/Ability.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemDefinition.h"
#include "heroes/items/OwnedAsset.h"
#include "save/SavedFields.h"

namespace N_game {

// An item or ability as a save keeps it. An empty place has one too, without a definition.
template <class Definition, class Table>
struct OwnedRecord {
  const Definition* definition = nullptr;
  int level = 0;
  std::vector<const BonusProperty*> bonusProperties;

  static auto savedFields() {
    return N_saveData::fields<Table>(SAVED(Definition, definition), SAVED(Level, level),
                                     SAVED(BonusProperties, bonusProperties).leftOutWhenEmpty());
  }

  OwnedRecord() = default;
  explicit OwnedRecord(const OwnedAsset<Definition>* owned) {
    if (!owned) return;
    definition = owned->definition();
    level = owned->level();
    bonusProperties = owned->bonusProperties();
  }
};
using ItemRecord = OwnedRecord<ItemDefinition, N_saveData::ItemSaveData>;
using AbilityRecord = OwnedRecord<Ability, N_saveData::AbilitySaveData>;

}  // namespace N_game
