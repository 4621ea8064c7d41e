/*
 * Runs one listening connection for each port and passes tables by index. start must come before
 * the other calls, which use the connections without asking whether they exist.
 */
#include "services/kiosk/PlayerInfoServer.h"

#include "engine/system/Log.h"

namespace N_game {

void PlayerInfoServer::start() {
  for (std::size_t i = 0; i < PORTS.size(); ++i) {
    // On a second start, the assignment first ends the old connection, which frees the port for
    // the new one.
    _connections[i] = std::make_unique<DatabaseFileConnection>(PORTS[i]);
    _connections[i]->start();
  }
}

std::optional<DatabaseFile> PlayerInfoServer::tryGetLatestPlayerInfo(int connectionIndex) {
  return _connections.at(connectionIndex)->read();
}

void PlayerInfoServer::submitMergedPlayerInfo(int connectionIndex, const DatabaseFile& file) {
  _connections.at(connectionIndex)->write(file);
}

void PlayerInfoServer::printDebug() {
  for (std::size_t i = 0; i < _connections.size(); ++i) {
    if (const auto line = _connections[i]->readDebugLine()) {
      engine::log().info("SERVER:Client" + std::to_string(i) + ": " + *line);
    }
  }
}

}  // namespace N_game
