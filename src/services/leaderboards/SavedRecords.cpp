/*
 * Converts run records to FlatBuffers tables and back, one by one or as a whole file. Both
 * directions list the fields by hand, so a new field has to be added to each of them and to the
 * schema. The key of a record lives in the file's map and not in DatabaseEntry, which is why it is
 * passed and read separately.
 */
#include "services/leaderboards/SavedRecords.h"

#include "leaderboards_file_generated.h"
#include "save/Each.h"

namespace N_game {
namespace {

// FlatBuffers gives a null pointer for a string that isn't in the table.
std::string textOf(const flatbuffers::String* text) { return text ? text->str() : ""; }

}  // namespace

flatbuffers::Offset<N_saveData::EntrySaveData> serializeRecord(
    flatbuffers::FlatBufferBuilder& builder, const std::string& key, const DatabaseEntry& entry) {
  // The arguments go by position, in the order of the schema. Neighbours of the same type, such as
  // the two skills, could be swapped without an error from the compiler.
  return N_saveData::CreateEntrySaveDataDirect(
      builder, key.c_str(), entry.handle.c_str(), entry.email.c_str(), entry.score,
      entry.explicitIndex, static_cast<int>(entry.heroType), entry.isWarrior, entry.isBanned,
      entry.isLocalPlayer, entry.isVictory, entry.duration, entry.shotCount, entry.armorIndex,
      entry.weaponIndex, entry.skill1Index, entry.skill2Index, entry.relicMask, entry.timestamp,
      entry.wasPublished, entry.wasSeedOverridden, entry.extendedRelicMask,
      static_cast<std::uint32_t>(entry.runType), static_cast<std::uint32_t>(entry.weeklyId),
      entry.encoreRank);
}

DatabaseEntry deserializeRecord(const N_saveData::EntrySaveData& entry) {
  // These follow the order of DatabaseEntry, as designated initializers must. It differs from the
  // order above: extendedRelicMask comes right after relicMask here. The casts to signed types
  // undo those made in writing: INVALID, -1, is stored as 4294967295 and comes back as -1.
  return {.handle = textOf(entry.Handle()),
          .email = textOf(entry.Email()),
          .score = entry.Score(),
          .explicitIndex = entry.ExplicitIndex(),
          .heroType = static_cast<E_Hero>(entry.HeroType()),
          .isWarrior = entry.IsWarrior(),
          .isBanned = entry.IsBanned(),
          .isLocalPlayer = entry.IsLocalPlayer(),
          .isVictory = entry.IsVictory(),
          .duration = entry.Duration(),
          .shotCount = entry.ShotCount(),
          .armorIndex = entry.ArmorIndex(),
          .weaponIndex = entry.WeaponIndex(),
          .skill1Index = entry.Skill1Index(),
          .skill2Index = entry.Skill2Index(),
          .relicMask = entry.RelicMask(),
          .extendedRelicMask = entry.ExtendedRelicMask(),
          .timestamp = entry.Timestamp(),
          .wasPublished = entry.WasPublished(),
          .wasSeedOverridden = entry.WasSeedOverridden(),
          .runType = static_cast<LeaderboardProvider::E_LeaderboardRunType>(entry.RunType()),
          .weeklyId = static_cast<int>(entry.WeeklyId()),
          .encoreRank = entry.EncoreRank()};
}

flatbuffers::Offset<N_saveData::LeaderboardSaveData> serializeRecords(
    flatbuffers::FlatBufferBuilder& builder, const DatabaseFile& file) {
  std::vector<flatbuffers::Offset<N_saveData::EntrySaveData>> entries;
  for (const auto& [key, entry] : file.entries) {
    // Each record is finished before the table that lists it is begun, as FlatBuffers doesn't
    // allow one table to be built inside another.
    entries.push_back(serializeRecord(builder, key, entry));
  }
  return N_saveData::CreateLeaderboardSaveDataDirect(builder, &entries);
}

// Adds to the file without emptying it. A record whose key is already there replaces the old one,
// so of two saved with the same key the later stays.
void deserializeRecords(const N_saveData::LeaderboardSaveData& saved, DatabaseFile& file) {
  for (const N_saveData::EntrySaveData* entry : N_saveData::each(saved.Entries())) {
    file.entries[textOf(entry->Key())] = deserializeRecord(*entry);
  }
}

}  // namespace N_game
