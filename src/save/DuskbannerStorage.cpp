#include "save/DuskbannerStorage.h"

#include <set>

#include "app/Settings.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "leaderboards_file_generated.h"
#include "meta_file_generated.h"
#include "run/profile/Profile.h"
#include "save/ConsoleSaveUtilities.h"
#include "save/Meta.h"
#include "save/OlderSave.h"
#include "save/SaveCheck.h"
#include "save/SaveFile.h"
#include "save/SavePayload.h"
#include "services/leaderboards/PlayerInfoDatabase.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GPGHelper.h"
#include "settings_file_generated.h"
#include "slot_file_generated.h"

namespace N_game {
namespace {

using engine::Bytes;
using N_application::Meta;
using namespace N_saveData;
using E_Data = DuskbannerStorage::E_Data;
using Cloud = ConsoleSaveUtilities;

// Names of files that could not be taken up. The next write keeps what they hold.
std::set<std::string> refused;

// Names of files that hold less than they should, since they could not be written.
std::set<std::string> unsaved;

bool isOlderSaveUntold = false;

template <class Root>
bool isWhole(const Bytes& bytes) {
  try {
    openSave<Root>(bytes);
    return true;
  } catch (const SaveError&) {
    return false;
  }
}

SaveFile fileOf(E_Data kind, int slot) {
  static constexpr SaveFile::Check checks[] = {isWhole<MetaSaveData>, isWhole<SettingsSaveData>,
                                               isWhole<LeaderboardSaveData>,
                                               isWhole<DuskbannerSaveData>};
  return {engine::services().files, DuskbannerStorage::C_PERSISTENT_STORAGE_PATH,
          DuskbannerStorage::getFileName(kind, slot), checks[static_cast<int>(kind)]};
}

// Until the service has answered once, the files serve as they do without it.
bool usesCloud() {
  return ConsoleHelper::PlatformSpecificProperties.UseSpecialSaveLogic && GPGHelper::isSignedIn &&
         Cloud::HasAnswerFromCloud();
}

void reportNewerVersion() {
  if (Profile* profile = Profile::singleton()) profile->setUnsupportedSaveVersionDetected();
}

void noteOlderSave(E_Data kind, const SaveFile& file) {
  isOlderSaveUntold |= kind == E_Data::SaveGame && file.hasTakenBack();
}

// Does what may fail. The error is logged.
template <class Step>
bool tried(const std::string& what, Step step) {
  try {
    step();
    return true;
  } catch (const std::exception& error) {
    engine::log().error(what + ": " + error.what());
    return false;
  }
}

}  // namespace

const std::string DuskbannerStorage::C_PERSISTENT_STORAGE_PATH = GetPersistentStoragePath();

std::string DuskbannerStorage::GetPersistentStoragePath() {
  return GetBuildEnvironmentSubdirectory(BuildEnvironment::current);
}

std::string DuskbannerStorage::GetBuildEnvironmentSubdirectory(
    BuildEnvironment::E_Type environment) {
  static const std::string folders[] = {"dev/", "test/", "beta/", "saves/"};
  const auto i = static_cast<std::size_t>(environment);
  return i < std::size(folders) ? folders[i] : "";
}

std::string DuskbannerStorage::getFileName(E_Data kind, int slot) {
  const std::string number = std::to_string(slot);
  switch (kind) {
    case E_Data::Meta:
      return "meta.dk";
    case E_Data::Settings:
      return "settings" + number + ".dk";
    case E_Data::Leaderboards:
      return "leaderboards" + number + ".dk";
    case E_Data::SaveGame:
      return "slot" + number + "_save.dk";
  }
  return {};
}

bool DuskbannerStorage::isSavingFine() { return unsaved.empty(); }

bool DuskbannerStorage::hasData(E_Data kind, int slot, bool useLocal) {
  if (!useLocal && usesCloud()) {
    std::uint8_t version;
    return Cloud::HasReadDataForCurrentUser && getConsoleData(kind, slot, version);
  }
  const std::string name = getFileName(kind, slot);
  bool isThere = false;
  const bool isKnown = tried(name, [&] {
    SaveFile file = fileOf(kind, slot);
    isThere = file.exists();
    noteOlderSave(kind, file);
  });
  if (!isKnown) refused.insert(name);
  return isThere;
}

template <class Owner>
void DuskbannerStorage::save(E_Data kind, int slot, const Owner& owner) {
  flatbuffers::FlatBufferBuilder builder(1024);
  builder.Finish(owner.serialize(builder));
  saveData(kind, slot, builder);
}

void DuskbannerStorage::saveMeta() { save(E_Data::Meta, -1, *Meta::singleton()); }
void DuskbannerStorage::saveSettings(int slot) {
  save(E_Data::Settings, slot, *Settings::singleton());
}
void DuskbannerStorage::saveLeaderboards(int slot) {
  save(E_Data::Leaderboards, slot, *PlayerInfoDatabase::singleton());
}

bool DuskbannerStorage::saveData(E_Data kind, int slot,
                                 const flatbuffers::FlatBufferBuilder& builder) {
  const std::string name = getFileName(kind, slot);
  const std::uint8_t* start = builder.GetBufferPointer();
  Bytes bytes(start, start + builder.GetSize());
  const bool isSaved = tried(name, [&] {
    if (!usesCloud()) return fileOf(kind, slot).write(bytes, refused.contains(name));
    std::uint8_t version;
    const std::optional<Bytes> old = getConsoleData(kind, slot, version);
    if (old && refused.contains(name)) fileOf(kind, slot).setAside(*old);
    saveConsoleData(kind, slot, std::move(bytes));
  });
  if (isSaved) {
    refused.erase(name);
    unsaved.erase(name);
  } else {
    unsaved.insert(name);
  }
  return isSaved;
}

void DuskbannerStorage::saveConsoleData(E_Data kind, int slot, Bytes bytes) {
  switch (kind) {
    case E_Data::Meta:
      return ConsoleHelper::OnSaveMataData(std::move(bytes));
    case E_Data::Settings:
      return ConsoleHelper::OnSaveOptionsData(std::move(bytes), slot);
    case E_Data::Leaderboards:
      return ConsoleHelper::OnSaveLeaderboardsData(std::move(bytes), slot);
    case E_Data::SaveGame:
      return ConsoleHelper::OnSaveGameData(std::move(bytes), slot);
  }
}

std::optional<Bytes> DuskbannerStorage::getConsoleData(E_Data kind, int slot,
                                                       std::uint8_t& version) {
  const auto take = [&](const Bytes& block, std::uint8_t blockVersion) {
    version = blockVersion;
    return block.empty() ? std::nullopt : std::optional(block);
  };
  version = 0;
  if (kind == E_Data::Meta) return take(Cloud::LastMetaRead, Cloud::LastMetaVersion);
  if (slot < 0 || slot >= Cloud::NumberOfSaveSlots) return std::nullopt;
  switch (kind) {
    case E_Data::Settings:
      return take(Cloud::LastOptionsRead[slot], Cloud::LastOptionsVersion[slot]);
    case E_Data::Leaderboards:
      return take(Cloud::LastLeaderboardsRead[slot], Cloud::LastLeaderboardsVersion[slot]);
    case E_Data::SaveGame:
      return take(Cloud::LastDataRead[slot], Cloud::LastDataVersion[slot]);
    default:
      return std::nullopt;
  }
}

std::optional<Bytes> DuskbannerStorage::loadDataLocal(E_Data kind, int slot) {
  const std::string name = getFileName(kind, slot);
  std::optional<Bytes> bytes;
  const bool isRead = tried(name, [&] {
    SaveFile file = fileOf(kind, slot);
    if (file.exists()) bytes = file.read();
    noteOlderSave(kind, file);
  });
  if (!isRead) refused.insert(name);
  return bytes;
}

std::optional<Bytes> DuskbannerStorage::loadData(E_Data kind, int slot, std::uint8_t& version) {
  version = C_VERSION;
  if (!usesCloud()) return loadDataLocal(kind, slot);
  if (!Cloud::HasReadDataForCurrentUser) return std::nullopt;
  return getConsoleData(kind, slot, version);
}

std::optional<Bytes> DuskbannerStorage::exportSaveData(int slot) {
  std::uint8_t version;
  return loadData(E_Data::SaveGame, slot, version);
}

// Hands the content to its owner when this version understands it.
template <class Root, class Take>
void DuskbannerStorage::load(E_Data kind, int slot, Take take) {
  std::uint8_t version;
  const std::optional<Bytes> bytes = loadData(kind, slot, version);
  if (!bytes) return;
  if (version > C_VERSION) return reportNewerVersion();
  const std::string name = getFileName(kind, slot);
  if (!tried(name, [&] { take(openSave<Root>(*bytes)); })) refused.insert(name);
}

void DuskbannerStorage::loadMeta() {
  load<MetaSaveData>(E_Data::Meta, -1,
                     [](const MetaSaveData& saved) { Meta::singleton()->deserialize(saved); });
}

void DuskbannerStorage::loadSettings(int slot) {
  load<SettingsSaveData>(E_Data::Settings, slot, [](const SettingsSaveData& saved) {
    Settings::singleton()->deserialize(saved);
  });
}

void DuskbannerStorage::loadLeaderboards(int slot) {
  load<LeaderboardSaveData>(E_Data::Leaderboards, slot, [](const LeaderboardSaveData& saved) {
    PlayerInfoDatabase::singleton()->deserialize(saved);
  });
}

bool DuskbannerStorage::restore(int slot, bool isFineWhenNewer,
                                void (*step)(const DuskbannerSaveData&)) {
  const bool isInCloud = usesCloud();
  std::uint8_t version;
  const std::optional<Bytes> bytes = loadData(E_Data::SaveGame, slot, version);
  if (!bytes) return isInCloud;  // the cloud may hold nothing yet; a file was asked for by name
  if (version > C_VERSION) {
    reportNewerVersion();
    return isFineWhenNewer;
  }
  const std::string name = getFileName(E_Data::SaveGame, slot);
  const bool isRestored = tried(name, [&] { step(openSave<DuskbannerSaveData>(*bytes)); });
  if (!isRestored) refused.insert(name);
  return isRestored;
}

bool tellOlderSave() { return std::exchange(isOlderSaveUntold, false); }

bool restoreOlderSave(int slot, void (*step)(const DuskbannerSaveData&)) {
  if (usesCloud()) return false;
  const std::string name = DuskbannerStorage::getFileName(E_Data::SaveGame, slot);
  return tried(name, [&] {
    SaveFile file = fileOf(E_Data::SaveGame, slot);
    const std::optional<Bytes> last = file.last();
    if (!last) throw SaveError("there is no save before it");
    step(openSave<DuskbannerSaveData>(*last));
    file.takeBackLast();
    noteOlderSave(E_Data::SaveGame, file);
    refused.erase(name);
  });
}

void DuskbannerStorage::eraseData(E_Data kind, int slot) {
  if (usesCloud()) return saveConsoleData(kind, slot, {});
  const std::string name = getFileName(kind, slot);
  if (!tried(name, [&] { fileOf(kind, slot).remove(); })) return;
  refused.erase(name);
  unsaved.erase(name);
}

void DuskbannerStorage::eraseSlotData(int slot) {
  for (const E_Data kind : {E_Data::SaveGame, E_Data::Settings, E_Data::Leaderboards})
    eraseData(kind, slot);
}

Bytes DuskbannerStorage::getConcatenatedSaveDataFromLocal() {
  const auto local = [](E_Data kind, int slot) {
    return loadDataLocal(kind, slot).value_or(Bytes{});
  };
  SavePayload payload{.version = C_VERSION, .meta = local(E_Data::Meta, -1)};
  for (int slot = 0; slot < Cloud::NumberOfSaveSlots; ++slot)
    payload.slots[slot] = {local(E_Data::SaveGame, slot), local(E_Data::Settings, slot),
                           local(E_Data::Leaderboards, slot)};
  return payload.write();
}

}  // namespace N_game
