#pragma once

#include "services/kiosk/DatabaseFileConnection.h"

namespace N_game {

// At a show, sends the records of this device to the station and takes over those of the others.
class PlayerInfoClient {
 public:
  struct Address {
    std::string ip = "127.0.0.1";
    int port = 7777;
  };
  // Where the station is, by "-ip" and "-port" on the command line; none where there is no show.
  static std::optional<Address> station;

  void start(const std::string& ip, int port);
  void reset() { _connection.reset(); }

  void send(const DatabaseFile& file);
  std::optional<DatabaseFile> tryGetLatestPlayerInfo();
  void printDebug();

 private:
  std::unique_ptr<DatabaseFileConnection> _connection;  // none: nothing is sent or received
};

}  // namespace N_game
