#include "services/leaderboards/PlayerInfoDatabase.h"

#include "app/events/GameEventDispatcher.h"
#include "engine/system/Log.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "save/Each.h"
#include "save_generated.h"

namespace N_game {

engine::Ref<PlayerInfoDatabase> PlayerInfoDatabase::_singleton;

void PlayerInfoDatabase::onEnabled() {
  if (_singleton) return engine::log().warning("MULTIPLE PLAYER INFO DATABASES");
  _singleton = this;
  reload();
  using Self = PlayerInfoDatabase;
  _events.join<&Self::onSubmitted>(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, this);
  _events.join<&Self::tellListeners>(E_GameEvent::EGE_DEMO_PlayerInfoSkipped, this);
  _events.join<&Self::reload>(E_GameEvent::EGE_ProfileSlotChanged, this);
  _events.join<&Self::reload>(E_GameEvent::EGE_SaveReconciledFromCloud, this);
}

// What can't be read stays on the disk, and doesn't stand in for another slot's records either.
void PlayerInfoDatabase::reload() {
  const int slot = Profile::singleton()->getProfileSlot();
  _dbFile = {};
  if (DuskbannerStorage::hasLeaderboards(slot)) DuskbannerStorage::loadLeaderboards(slot);
}

void PlayerInfoDatabase::onSubmitted(const PlayerInfoSnapshot& info) {
  _dbFile.submitEntry(info);
  _needsPersistToDisk = true;
  tellListeners();
}

void PlayerInfoDatabase::tellListeners() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoDatabaseUpdated,
                                 PlayerInfoDatabaseUpdatedData{.dbFile = &_dbFile});
}

void PlayerInfoDatabase::markEntryAsPublished(std::int64_t timestamp) {
  _dbFile.markEntryAsPublished(timestamp);
  _needsPersistToDisk = true;
}

void PlayerInfoDatabase::onFrame(float) {
  if (!_needsPersistToDisk) return;
  DuskbannerStorage::saveLeaderboards(Profile::singleton()->getProfileSlot());
  _needsPersistToDisk = false;
}

flatbuffers::Offset<N_saveData::LeaderboardSaveData> PlayerInfoDatabase::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<flatbuffers::Offset<N_saveData::EntrySaveData>> entries;
  for (const auto& [key, entry] : _dbFile.entries) {
    entries.push_back(N_saveData::CreateEntrySaveDataDirect(
        builder, key.c_str(), entry.handle.c_str(), entry.email.c_str(), entry.score,
        entry.explicitIndex, static_cast<int>(entry.heroType), entry.isWarrior, entry.isBanned,
        entry.isLocalPlayer, entry.isVictory, entry.duration, entry.shotCount, entry.armorIndex,
        entry.weaponIndex, entry.skill1Index, entry.skill2Index, entry.relicMask, entry.timestamp,
        entry.wasPublished, entry.wasSeedOverridden, entry.extendedRelicMask,
        static_cast<std::uint32_t>(entry.runType), static_cast<std::uint32_t>(entry.weeklyId),
        entry.encoreRank));
  }
  return N_saveData::CreateLeaderboardSaveDataDirect(builder, &entries);
}

void PlayerInfoDatabase::deserialize(const N_saveData::LeaderboardSaveData& saved) {
  const auto textOf = [](const flatbuffers::String* text) { return text ? text->str() : ""; };
  _dbFile = {};
  for (const N_saveData::EntrySaveData* entry : N_saveData::each(saved.Entries())) {
    _dbFile.entries[textOf(entry->Key())] = DatabaseEntry{
        .handle = textOf(entry->Handle()),
        .email = textOf(entry->Email()),
        .score = entry->Score(),
        .explicitIndex = entry->ExplicitIndex(),
        .heroType = static_cast<E_Hero>(entry->HeroType()),
        .isWarrior = entry->IsWarrior(),
        .isBanned = entry->IsBanned(),
        .isLocalPlayer = entry->IsLocalPlayer(),
        .isVictory = entry->IsVictory(),
        .duration = entry->Duration(),
        .shotCount = entry->ShotCount(),
        .armorIndex = entry->ArmorIndex(),
        .weaponIndex = entry->WeaponIndex(),
        .skill1Index = entry->Skill1Index(),
        .skill2Index = entry->Skill2Index(),
        .relicMask = entry->RelicMask(),
        .extendedRelicMask = entry->ExtendedRelicMask(),
        .timestamp = entry->Timestamp(),
        .wasPublished = entry->WasPublished(),
        .wasSeedOverridden = entry->WasSeedOverridden(),
        .runType = static_cast<LeaderboardProvider::E_LeaderboardRunType>(entry->RunType()),
        .weeklyId = static_cast<int>(entry->WeeklyId()),
        .encoreRank = entry->EncoreRank()};
  }
}

}  // namespace N_game
