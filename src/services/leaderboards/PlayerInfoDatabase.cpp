#include "services/leaderboards/PlayerInfoDatabase.h"

#include "app/events/E_GameEvent.h"
#include "engine/system/Log.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "save_generated.h"

namespace N_game {

engine::Ref<PlayerInfoDatabase> PlayerInfoDatabase::_singleton;

void PlayerInfoDatabase::onEnabled() {
  if (_singleton) return engine::log().warning("MULTIPLE PLAYER INFO DATABASES");
  _singleton = this;
  reload();
  using Self = PlayerInfoDatabase;
  _events.join<&Self::onSubmitted>(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, this);
  _events.join<&Self::reload>(E_GameEvent::EGE_ProfileSlotChanged, this);
  _events.join<&Self::reload>(E_GameEvent::EGE_SaveReconciledFromCloud, this);
}

void PlayerInfoDatabase::reload() {
  const int slot = Profile::singleton()->getProfileSlot();
  _entries.clear();
  if (DuskbannerStorage::hasLeaderboards(slot)) DuskbannerStorage::loadLeaderboards(slot);
}

void PlayerInfoDatabase::onSubmitted(const PlayerInfoSnapshot& info) {
  submitEntry(info);
  _needsPersistToDisk = true;
}

void PlayerInfoDatabase::onFrame(float) {
  if (!_needsPersistToDisk) return;
  DuskbannerStorage::saveLeaderboards(Profile::singleton()->getProfileSlot());
  _needsPersistToDisk = false;
}

void PlayerInfoDatabase::submitEntry(PlayerInfoSnapshot snapshot) {
  snapshot.wasPublished |= snapshot.shouldSkipPublish;
  PlayerInfoSnapshot* stored = _entries.find(snapshot.email);
  if (!stored) {
    _entries[snapshot.email] = std::move(snapshot);
    return;
  }
  const bool isBanned = stored->isBanned || snapshot.isBanned;
  if (stored->score < snapshot.score) *stored = std::move(snapshot);
  stored->isBanned = isBanned;
}

flatbuffers::Offset<N_saveData::LeaderboardSaveData> PlayerInfoDatabase::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<flatbuffers::Offset<N_saveData::EntrySaveData>> entries;
  for (const auto& [key, entry] : _entries) {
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
  _entries.clear();
  if (!saved.Entries()) return;
  for (const N_saveData::EntrySaveData* entry : *saved.Entries()) {
    _entries[textOf(entry->Key())] = PlayerInfoSnapshot{
        .handle = textOf(entry->Handle()),
        .email = textOf(entry->Email()),
        .explicitIndex = entry->ExplicitIndex(),
        .isWarrior = entry->IsWarrior(),
        .isBanned = entry->IsBanned(),
        .isLocalPlayer = entry->IsLocalPlayer(),
        .isVictory = entry->IsVictory(),
        .heroType = static_cast<E_Hero>(entry->HeroType()),
        .score = entry->Score(),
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
