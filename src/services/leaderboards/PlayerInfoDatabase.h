#pragma once

#include "app/events/Subscriptions.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/Component.h"
#include "save/FlatBuffersForward.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_saveData {
struct LeaderboardSaveData;
}

namespace N_game {

struct PlayerInfoSnapshot;

// Keeps a record of every finished run of the profile slot.
class PlayerInfoDatabase final : public engine::Component {
 public:
  using Entries = engine::OrderedMap<std::string, PlayerInfoSnapshot>;

  static PlayerInfoDatabase* singleton() { return _singleton.get(); }

  const Entries& entries() const { return _entries; }

  // A better score takes the place of an older one under the same key.
  void submitEntry(PlayerInfoSnapshot snapshot);

  flatbuffers::Offset<N_saveData::LeaderboardSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::LeaderboardSaveData& saved);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  void onSubmitted(const PlayerInfoSnapshot& info);
  void reload();

  Entries _entries;
  bool _needsPersistToDisk = false;
  Subscriptions _events;
  static engine::Ref<PlayerInfoDatabase> _singleton;
};

}  // namespace N_game
