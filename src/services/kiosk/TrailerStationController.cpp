/*
 * Waits for the title, loads the saved table, starts the server, and from then on swaps trailer
 * and leaderboard by time. A frame handles bans first, then tables from the devices, then the
 * write to disk, and last the change of screen. All of these steps work on _databaseFile. Whatever
 * changes it has to call tableChanged afterwards, or the board in sight and the file on disk fall
 * behind.
 */
#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/leaderboards/UILeaderboard.h"
#include "save/SaveFile.h"
#include "services/kiosk/DatabaseFileMessage.h"
#include "services/kiosk/PlayerInfoServer.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

constexpr float trailerSeconds = 1;  // at the least
constexpr float leaderboardSeconds = 10;
constexpr std::size_t mostRecords = 1000;  // of one device; no show has more players

// Reading the whole message is the test: bytes that make the reader throw are no table. SaveFile
// gets this function to judge what it finds on disk.
bool isTable(const engine::Bytes& bytes) {
  try {
    DatabaseFileMessage::read(bytes);
    return true;
  } catch (const std::exception&) {
    return false;
  }
}

// The device of a show that keeps the records of all others. Between two trailers it shows the best
// of them; the number keys ban those whose names don't belong there.
class TrailerStationController final : public engine::Component {
 public:
  static constexpr auto FILE_NAME = "playerInfos.txt";

  static void describe(engine::Describe<TrailerStationController>& type) {
    using Self = TrailerStationController;
    type.base<Component>()
        .required("screen", &Self::_screen)
        .required("trailer", &Self::_trailer)
        .required("leaderboard", &Self::_leaderboard)
        .required("leaderboardPanel", &Self::_leaderboardPanel);
  }

 protected:
  void onStart() override {
    if (ConsoleHelper::PlatformSpecificProperties.CanAccessPersistentDataPath) {
      engine::current().load("splashscreens");
    }
  }

  void onFrame(float time) override {
    // The server doubles as the sign that the station has begun, so nothing below runs before the
    // title is active.
    if (!_playerInfoServer) return beginOnTitle();
    banPressedPlaces();
    for (int i = 0; i < PlayerInfoServer::getClientCount(); ++i) takeTableFrom(i);
    _playerInfoServer->printDebug();
    // Clears the flag before writing. Several tables and bans in one frame thus cost one write.
    if (std::exchange(_needsPersistToDisk, false)) persist();
    _timeInState += time;
    const bool isTrailer = _state == E_State::Trailer;
    // A trailer has to be over and must also have had its second: one that isn't playing at 0.4
    // seconds keeps the state until the time has passed 1. The leaderboard goes by time alone.
    const bool isOver = isTrailer ? _timeInState > trailerSeconds && !_trailer->isPlaying()
                                  : _timeInState > leaderboardSeconds;
    if (isOver) startState(isTrailer ? E_State::Leaderboard : E_State::Trailer);
  }

 private:
  enum class E_State { Trailer, Leaderboard };

  // The title stays loaded below the station's screen, since it has all that a leaderboard needs.
  void beginOnTitle() {
    const auto* application = ApplicationStateMachine::singleton();
    if (!application || !application->states().isStateTypeActive<StateTitle>()) return;
    _screen->setActive(true);
    _file.emplace(engine::services().files, "", FILE_NAME, isTable);
    // Reading replaces the whole table, so it has to come before the server can deliver records to
    // merge into it.
    if (_file->exists()) read();
    _playerInfoServer = std::make_unique<PlayerInfoServer>();
    _playerInfoServer->start();
    _leaderboardPanel->enter();
    startState(E_State::Trailer);
  }

  // Also used to enter the first state. The time starts again from zero here, which the limits in
  // onFrame rely on.
  void startState(E_State newState) {
    _trailer->object().setActive(newState == E_State::Trailer);  // it plays from its start
    if (newState == E_State::Leaderboard) _leaderboard->populateLocal(_databaseFile);
    _state = newState;
    _timeInState = 0;
  }

  void read() {
    const engine::Bytes bytes = _file->read();
    try {
      _databaseFile = DatabaseFileMessage::read(bytes);
    } catch (const std::exception& error) {
      engine::log().error("Failed to read db " + std::string(error.what()));
      // The failed read assigned nothing, so the table is still empty. The bytes are handed over
      // before a later persist writes to the same file.
      _file->setAside(bytes);
    }
  }

  void persist() {
    // A failure is logged and the show goes on with the table in memory; the next change of the
    // table asks for another write.
    try {
      _file->write(DatabaseFileMessage::write(_databaseFile));
    } catch (const std::exception& error) {
      engine::log().error("Failed to write db " + std::string(error.what()));
    }
  }

  // 1 stands for the first of the list, 0 for the tenth.
  void banPressedPlaces() {
    // Bans wait until all keys are looked at. With 1 and 2 pressed in one frame, banning the first
    // at once would move the third up to second place, and the wrong record would go.
    std::vector<DatabaseEntry> banned;
    for (int digit = 0; digit < 10; ++digit) {
      // Counts on the keys Digit0 to Digit9 having consecutive values.
      const auto key = static_cast<engine::Key>(static_cast<int>(engine::Key::Digit0) + digit);
      if (!engine::services().input.wasPressed(key)) continue;
      const auto topTen = _databaseFile.getTopTenList(DatabaseFile::E_Leaderboard::Score,
                                                      DatabaseFile::E_LeaderboardRunType::Normal);
      // Key 3 gives index 2 and key 0 gives index 9. With four records listed, the keys 5 to 9 and
      // 0 do nothing.
      const std::size_t place = digit == 0 ? 9 : digit - 1;
      if (place < topTen.size()) banned.push_back(topTen[place]);
    }
    if (banned.empty()) return;
    for (const DatabaseEntry& record : banned) _databaseFile.banEntry(record);
    tableChanged();
  }

  void takeTableFrom(int clientIndex) {
    const std::optional<DatabaseFile> news = _playerInfoServer->tryGetLatestPlayerInfo(clientIndex);
    if (!news) return;
    // The limit holds for the whole time the station runs, not for one table: after 990 new
    // records a device may add 10 more. The merge never adds more than it is allowed, so the
    // subtraction can't go below zero.
    std::size_t& taken = _recordsTaken[clientIndex];
    taken += _databaseFile.receive("Server", *news, mostRecords - taken);
    // The merged table goes to the other device, not back to the one that sent the news.
    _playerInfoServer->submitMergedPlayerInfo(getOtherClientIndex(clientIndex), _databaseFile);
    tableChanged();
  }

  void tableChanged() {
    _leaderboard->populateLocal(_databaseFile);
    _needsPersistToDisk = true;
  }

  static int getOtherClientIndex(int clientIndex) { return clientIndex == 0 ? 1 : 0; }

  // Authored
  engine::Ref<engine::SceneObject> _screen;  // inactive until the title is there
  engine::Ref<engine::AnimationPlayer> _trailer;
  engine::Ref<UILeaderboard> _leaderboard;
  engine::Ref<UIAnimatedPanel> _leaderboardPanel;

  // Running
  std::optional<SaveFile> _file;
  DatabaseFile _databaseFile;
  std::unique_ptr<PlayerInfoServer> _playerInfoServer;  // none until the title is there
  std::array<std::size_t, PlayerInfoServer::getClientCount()> _recordsTaken{};  // new ones
  bool _needsPersistToDisk = false;
  E_State _state = E_State::Trailer;
  float _timeInState = 0;
};
const engine::Registered<TrailerStationController> registered{"TrailerStationController"};

}  // namespace
}  // namespace N_game
