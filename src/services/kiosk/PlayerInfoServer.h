#pragma once

#include "services/kiosk/DatabaseFileConnection.h"

namespace N_game {

// The station's side of the link: one device on each of its ports.
class PlayerInfoServer {
 public:
  static constexpr std::array PORTS{7777, 7778, 7779, 7780};

  void start();
  void reset() { _connections = {}; }
  static constexpr int getClientCount() { return static_cast<int>(PORTS.size()); }

  std::optional<DatabaseFile> tryGetLatestPlayerInfo(int connectionIndex);
  void submitMergedPlayerInfo(int connectionIndex, const DatabaseFile& file);
  void printDebug();

 private:
  std::array<std::unique_ptr<DatabaseFileConnection>, PORTS.size()> _connections;
};

}  // namespace N_game
