#include "services/platform/GPGSaveHelper.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/texts/StringProcessor.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "save/ConsoleSaveUtilities.h"
#include "save/DuskbannerStorage.h"
#include "services/platform/ConsoleDebug.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const std::string saveName = "DuskbannerSave";
constexpr double longestRequest = 30;  // seconds

double now() { return engine::services().clock.sinceStart(); }

}  // namespace

GPGSaveHelper& GPGSaveHelper::Instance() {
  static GPGSaveHelper instance;
  return instance;
}

template <class Step>
auto GPGSaveHelper::answer(Step step) {
  _askedAt = now();
  return [=, this, request = ++_request](const auto&... given) {
    if (request != _request) return;
    ++_request;
    step(given...);
  };
}

bool GPGSaveHelper::Authenticated() const {
  return GamesService::service && GamesService::service->isAuthenticated();
}

void GPGSaveHelper::begin() {
  ++_request;
  _waiting.reset();
  _busy = _isPayloadBuilt = _isOutdated = false;
  ConsoleHelper::SaveToCloud = [] { Instance().SaveToCloud(); };
  LoadFromCloud();
}

void GPGSaveHelper::LoadFromCloud() { open(Kind::Load); }
void GPGSaveHelper::SaveToCloud() { open(Kind::Save); }

// What is saved while an upload waits for its turn still goes with it.
void GPGSaveHelper::open(Kind kind) {
  const std::string name = kind == Kind::Load ? "load" : "save";
  if (!Authenticated()) return ConsoleDebug::Log("Not authenticated!");
  ConsoleDebug::Log("Attempting " + name + " and busy = " + (_busy ? "True" : "False"));
  if (_busy) {
    _isOutdated |= kind == Kind::Save && _isPayloadBuilt;
    return ConsoleDebug::Log("Cloud save/load busy with another operation");
  }
  ConsoleDebug::Log(kind == Kind::Load ? "Calling Save game open to load"
                                       : "Calling Save Game open to save");
  _busy = true;
  GamesService::service->openSavedGame(saveName,
                                       answer([=, this](Status status, const SavedGame& saved) {
                                         SavedGameOpened(kind, status, saved);
                                       }));
}

void GPGSaveHelper::SavedGameOpened(Kind kind, Status status, const SavedGame& saved) {
  if (status != Status::Success) {
    engine::log().warning("Error opening game: " + engine::enumName(status));
    return finish();
  }
  if (kind == Kind::Save) return commit(saved);
  if (saved.totalTimePlayed.count() == 0) {
    ConsoleDebug::Log("No prior cloud save, so creating new one.");
    return SavedGameLoaded(status, DuskbannerStorage::getConcatenatedSaveDataFromLocal());
  }
  ConsoleDebug::Log("Loading game progress from the cloud.");
  GamesService::service->readSavedGame(
      answer([this](Status read, const engine::Bytes& data) { SavedGameLoaded(read, data); }));
}

void GPGSaveHelper::commit(const SavedGame& saved) {
  ConsoleDebug::Log("Saving progress to the cloud... filename: " + saveName);
  const auto played = std::chrono::duration<double>(now() - _lastSaveTime);
  const SavedGame update{
      saved.totalTimePlayed + std::chrono::duration_cast<std::chrono::milliseconds>(played),
      "Saved at " + StringProcessor::moment(engine::services().clock.localNow())};
  _lastSaveTime = static_cast<float>(now());
  ConsoleDebug::Log("Cloud save Metadata update: " + update.description + " " +
                    std::to_string(update.totalTimePlayed.count() / 1000));
  _isPayloadBuilt = true;
  GamesService::service->commitSavedGame(
      update, ConsoleSaveUtilities::ConcatinateDataSaves(),
      answer([this](Status written, const SavedGame& game) { SavedGameWritten(written, game); }));
}

// A run goes on with the files that it began with: the title is where another profile can come in.
void GPGSaveHelper::SavedGameLoaded(Status status, const engine::Bytes& data) {
  if (status == Status::Success && !data.empty()) {
    _waiting = data;
    return update();
  }
  engine::log().warning("Error reading game: " + engine::enumName(status));
  finish();
}

void GPGSaveHelper::update() {
  if (_waiting && ConsoleHelper::IsCurrentlyOnTitleScreen) {
    takeUp(*std::exchange(_waiting, std::nullopt));
    finish();
  } else if (_busy && !_waiting && now() - _askedAt > longestRequest) {
    engine::log().warning("The cloud doesn't answer");
    ++_request;
    finish();
  }
}

void GPGSaveHelper::takeUp(const engine::Bytes& data) {
  try {
    ConsoleSaveUtilities::SetLastReadsFromRawData(data);
  } catch (const std::exception& error) {
    return engine::log().warning(std::string("Error reading game: ") + error.what());
  }
  ConsoleDebug::Log("SaveGameLoaded, success=" + engine::enumName(Status::Success));
  ConsoleHelper::OnGameLoaded({});
  using enum E_ApplicationEvent;
  ApplicationStateMachine::fireEvent(EAE_CloudHelperFinishedPendingLocalWrites);
  ApplicationStateMachine::fireEvent(EAE_ReloadForCloudSaveReconciliation);
}

void GPGSaveHelper::SavedGameWritten(Status status, const SavedGame& saved) {
  if (status == Status::Success) {
    ConsoleDebug::Log("Game " + saved.description + " written");
  } else {
    engine::log().warning("Error saving game: " + engine::enumName(status));
  }
  finish();
}

void GPGSaveHelper::finish() {
  _busy = _isPayloadBuilt = false;
  if (std::exchange(_isOutdated, false)) SaveToCloud();
}

}  // namespace N_game
