#pragma once

#include <flatbuffers/flatbuffers.h>

#include <cstdint>
#include <optional>
#include <string>

#include "engine/system/Files.h"
#include "save/BuildEnvironment.h"

namespace N_saveData {
struct BoardSaveData;
struct DuskbannerSaveData;
}  // namespace N_saveData

namespace N_game {

// Keeps what the player would hate to lose: the meta file and, for each profile slot, its settings,
// its leaderboards and the save with the profile, the run and the board in play. While the games
// service keeps the saves, the same operations work on its blocks (see ConsoleSaveUtilities).
//
// Nothing here throws. What fails is logged, and the last good content stays.
class DuskbannerStorage {
 public:
  using Bytes = engine::Bytes;
  ENGINE_MEMBER_ENUM(E_Data, int, Meta, Settings, Leaderboards, SaveGame)

  static constexpr std::uint32_t C_VERSION = 4;        // written, and the highest that is taken up
  static const std::string C_PERSISTENT_STORAGE_PATH;  // below the player's folder

  static std::string GetPersistentStoragePath();
  static std::string GetBuildEnvironmentSubdirectory(BuildEnvironment::E_Type environment);
  static std::string getFileName(E_Data kind, int slot);
  static std::string createMetaFileName(int) { return getFileName(E_Data::Meta, -1); }
  static std::string createSettingsFileName(int slot) {
    return getFileName(E_Data::Settings, slot);
  }
  static std::string createLeaderboardsFileName(int slot) {
    return getFileName(E_Data::Leaderboards, slot);
  }
  static std::string createProfileFileName(int slot) { return getFileName(E_Data::SaveGame, slot); }

  static bool hasData(E_Data kind, int slot, bool useLocal);
  static bool hasMeta() { return hasData(E_Data::Meta, -1, false); }
  static bool hasSettings(int slot) { return hasData(E_Data::Settings, slot, false); }
  static bool hasLeaderboards(int slot) { return hasData(E_Data::Leaderboards, slot, false); }
  static bool hasSaveGame(int slot, bool useLocal = false) {
    return hasData(E_Data::SaveGame, slot, useLocal);
  }

  // False from a write that failed until the same file could be written.
  static bool isSavingFine();

  static void saveMeta();
  static void loadMeta();
  static void saveSettings(int slot);
  static void loadSettings(int slot);
  static void saveLeaderboards(int slot);
  static void loadLeaderboards(int slot);

  // The slot's save: the profile always, the run and its board while there is a run. What fails to
  // load changes nothing.
  static void saveGame(int slot);
  static void saveProfile();  // now, or with the next round of the run that is under way
  static bool loadProfile(int slot);
  static bool loadActiveRun(int slot);    // and makes its hero
  static bool loadActiveBoard(int slot);  // not while a game event is being delivered
  static bool loadHeroOfBoard(int slot);  // only what the hero's actor remembers of it
  static void testSaveGame() {}           // only an editor would need it, and there is none
  static flatbuffers::Offset<N_saveData::BoardSaveData> serializeBoardSaveData(
      flatbuffers::FlatBufferBuilder& builder);

  static void eraseData(E_Data kind, int slot);
  static void eraseSaveGame(int slot) { eraseData(E_Data::SaveGame, slot); }
  static void eraseSlotData(int slot);

  // A block as it lies in its file or in the cloud, with the version it came with.
  static bool saveData(E_Data kind, int slot, const flatbuffers::FlatBufferBuilder& builder);
  static void saveConsoleData(E_Data kind, int slot, Bytes bytes);
  static std::optional<Bytes> loadData(E_Data kind, int slot, std::uint8_t& version);
  static std::optional<Bytes> getConsoleData(E_Data kind, int slot, std::uint8_t& version);
  static std::optional<Bytes> loadDataLocal(E_Data kind, int slot);
  static std::optional<Bytes> loadProfileLocal(int slot) {
    return loadDataLocal(E_Data::SaveGame, slot);
  }
  static std::optional<Bytes> exportSaveData(int slot);
  static Bytes getConcatenatedSaveDataFromLocal();  // a payload, whatever the cloud holds

 private:
  template <class Root, class Take>
  static void load(E_Data kind, int slot, Take take);
  template <class Owner>
  static void save(E_Data kind, int slot, const Owner& owner);
  static bool restore(int slot, bool isFineWhenNewer,
                      void (*step)(const N_saveData::DuskbannerSaveData&));
};

}  // namespace N_game
