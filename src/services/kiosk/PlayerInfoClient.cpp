/*
 * A thin hold on one client connection to the station. Before start and after reset there is none:
 * sending drops the table, and reading finds nothing.
 */
#include "services/kiosk/PlayerInfoClient.h"

#include "engine/system/Log.h"

namespace N_game {

std::optional<PlayerInfoClient::Address> PlayerInfoClient::station;

void PlayerInfoClient::start(const std::string& ip, int port) {
  _connection = std::make_unique<DatabaseFileConnection>(ip, port);
  _connection->start();
}

void PlayerInfoClient::send(const DatabaseFile& file) {
  if (_connection) _connection->write(file);
}

std::optional<DatabaseFile> PlayerInfoClient::tryGetLatestPlayerInfo() {
  return _connection ? _connection->read() : std::nullopt;
}

void PlayerInfoClient::printDebug() {
  if (!_connection) return;
  // One line for each call, so it has to be called regularly.
  if (const auto line = _connection->readDebugLine()) engine::log().info("CLIENT: " + *line);
}

}  // namespace N_game
