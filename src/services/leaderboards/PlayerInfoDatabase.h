/*
 * Declares the component that owns a slot's run records, and the event data that shows them to
 * others. Outsiders read through const access; changes come by way of events, the client,
 * deserialize or markEntryAsPublished.
 */
#pragma once

#include <flatbuffers/flatbuffers.h>

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "services/kiosk/PlayerInfoClient.h"

namespace N_saveData {
struct LeaderboardSaveData;
}

namespace N_game {

struct SlotEventArgs;

struct PlayerInfoDatabaseUpdatedData {
  // Points to the database's own records, which the receiver must not delete.
  const DatabaseFile* dbFile = nullptr;
};

// Keeps a record of every finished run of the profile slot.
class PlayerInfoDatabase final : public engine::Component {
 public:
  // Null before a component has been enabled.
  static PlayerInfoDatabase* singleton() { return _singleton.get(); }

  const DatabaseFile& dbFile() const { return _dbFile; }
  // Changes the record in memory at once; the disk follows with the next frame.
  void markEntryAsPublished(std::int64_t timestamp);

  flatbuffers::Offset<N_saveData::LeaderboardSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::LeaderboardSaveData& saved);

 protected:
  void onEnabled() override;
  void onDisabled() override;
  void onFrame(float time) override;

 private:
  void onSubmitted(const PlayerInfoSnapshot& info);
  void tellListeners();
  void reload();
  void onGameLoaded(const SlotEventArgs&) { reload(); }
  void takeFromShow();

  DatabaseFile _dbFile;
  PlayerInfoClient _client;
  // Set by a change and cleared by the save in onFrame, so that several changes cost one save.
  bool _needsPersistToDisk = false;
  Subscriptions _events;
  static engine::Ref<PlayerInfoDatabase> _singleton;
};

}  // namespace N_game
