#pragma once

#include <optional>

#include "services/platform/GamesService.h"

namespace N_game {

// Takes all save files of all slots to and from the player's account, as one saved game. One
// request is under way at a time.
class GPGSaveHelper {
 public:
  static GPGSaveHelper& Instance();

  void begin();  // the player has just signed in
  void LoadFromCloud();
  void SaveToCloud();
  void update();  // once a frame

 private:
  using Status = GamesService::Status;
  using SavedGame = GamesService::SavedGame;
  enum class Kind { Load, Save };

  bool Authenticated() const;
  void open(Kind kind);
  template <class Step>
  auto answer(Step step);
  void SavedGameOpened(Kind kind, Status status, const SavedGame& saved);
  void commit(const SavedGame& saved);
  void SavedGameLoaded(Status status, const engine::Bytes& data);
  void SavedGameWritten(Status status, const SavedGame& saved);
  void takeUp(const engine::Bytes& data);
  void finish();

  bool _busy = false;
  int _request = 0;                       // answers to any other come too late, or again
  double _askedAt = 0;                    // seconds since the start
  bool _isPayloadBuilt = false;           // of the upload that is under way
  bool _isOutdated = false;               // something was saved since then
  std::optional<engine::Bytes> _waiting;  // downloaded while a run is in play
  float _lastSaveTime = 0;                // seconds since the start, at the last upload
};

}  // namespace N_game
