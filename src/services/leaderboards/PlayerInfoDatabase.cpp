/*
 * Holds the run records of the current profile slot in memory and brings changes to the disk.
 * Submitted runs, published marks and records from the client change _dbFile and set a flag, and
 * onFrame then saves once for all of them. A changed slot, a reconciled save or a loaded game
 * makes reload start again from what is stored.
 */
#include "services/leaderboards/PlayerInfoDatabase.h"

#include <flatbuffers/flatbuffers.h>

#include "app/events/GameEventDispatcher.h"
#include "engine/system/Log.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/leaderboards/SavedRecords.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

using GameLoaded = engine::Delegate<const SlotEventArgs&>;

}  // namespace

engine::Ref<PlayerInfoDatabase> PlayerInfoDatabase::_singleton;

void PlayerInfoDatabase::onEnabled() {
  // A second component returns before it joins the events, so that it doesn't record the same runs
  // as well.
  if (_singleton) return engine::log().warning("MULTIPLE PLAYER INFO DATABASES");
  _singleton = this;
  // Loaded before the events are joined, so that a submitted run is added to the stored ones.
  reload();
  using Self = PlayerInfoDatabase;
  _events.join<&Self::onSubmitted>(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, this);
  _events.join<&Self::tellListeners>(E_GameEvent::EGE_DEMO_PlayerInfoSkipped, this);
  _events.join<&Self::reload>(E_GameEvent::EGE_ProfileSlotChanged, this);
  _events.join<&Self::reload>(E_GameEvent::EGE_SaveReconciledFromCloud, this);
  ConsoleHelper::GameLoaded.add(GameLoaded::to<&Self::onGameLoaded>(this));
  if (const auto& station = PlayerInfoClient::station) _client.start(station->ip, station->port);
}

void PlayerInfoDatabase::onDisabled() {
  _events.leave();
  ConsoleHelper::GameLoaded.remove(GameLoaded::to<&PlayerInfoDatabase::onGameLoaded>(this));
  _client.reset();
}

// Records that can't be read stay on the disk. Those of another slot don't take their place.
void PlayerInfoDatabase::reload() {
  const int slot = Profile::singleton()->getProfileSlot();
  // Emptied first: a slot without stored records must not go on showing those of the slot before.
  _dbFile = {};
  if (DuskbannerStorage::hasLeaderboards(slot)) DuskbannerStorage::loadLeaderboards(slot);
}

void PlayerInfoDatabase::onSubmitted(const PlayerInfoSnapshot& info) {
  _dbFile.submitEntry(info);
  // The whole file goes out, with the new run already in it.
  _client.send(_dbFile);
  _needsPersistToDisk = true;
  tellListeners();
}

void PlayerInfoDatabase::tellListeners() {
  // Listeners get a pointer to the live records and no copy, so that what they see changes with
  // later runs and reloads.
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoDatabaseUpdated,
                                 PlayerInfoDatabaseUpdatedData{.dbFile = &_dbFile});
}

void PlayerInfoDatabase::markEntryAsPublished(std::int64_t timestamp) {
  _dbFile.markEntryAsPublished(timestamp);
  _needsPersistToDisk = true;
}

void PlayerInfoDatabase::takeFromShow() {
  _client.printDebug();
  const std::optional<DatabaseFile> news = _client.tryGetLatestPlayerInfo();
  if (!news) return;
  _dbFile.receive("Client", *news);
  _needsPersistToDisk = true;
}

void PlayerInfoDatabase::onFrame(float) {
  takeFromShow();
  if (!_needsPersistToDisk) return;
  DuskbannerStorage::saveLeaderboards(Profile::singleton()->getProfileSlot());
  _needsPersistToDisk = false;
}

flatbuffers::Offset<N_saveData::LeaderboardSaveData> PlayerInfoDatabase::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  return serializeRecords(builder, _dbFile);
}

void PlayerInfoDatabase::deserialize(const N_saveData::LeaderboardSaveData& saved) {
  // deserializeRecords adds to what is there, so the old records have to go first.
  _dbFile = {};
  deserializeRecords(saved, _dbFile);
}

}  // namespace N_game
