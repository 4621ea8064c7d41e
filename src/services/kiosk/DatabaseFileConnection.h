#pragma once

#include <thread>

#include "services/kiosk/DatabaseFileBuffer.h"
#include "services/leaderboards/DatabaseFile.h"

namespace N_game {

class Socket;

// Exchanges whole tables of run records with one other device. A thread of its own does the
// waiting: it connects, or lets one device connect, sends and receives, and begins anew when the
// line breaks.
class DatabaseFileConnection {
 public:
  enum class E_Type { Listen, Client };

  DatabaseFileConnection(std::string ip, int port);  // to that station
  explicit DatabaseFileConnection(int port);         // waits for a device there
  ~DatabaseFileConnection() { stop(); }

  // Nothing is opened before.
  void start();
  void stop();

  // None of these waits for the other side.
  void write(const DatabaseFile& outFile) { _outgoingBuffer.add(outFile); }
  std::optional<DatabaseFile> read() { return _incomingBuffer.consume(); }
  std::optional<std::string> readDebugLine() { return _debugBuffer.consume(); }

 private:
  void run(const std::stop_token& stopped);
  Socket startConnection(const std::stop_token& stopped);
  Socket awaitConnection(const std::stop_token& stopped);
  void exchange(Socket& peer, const std::stop_token& stopped);
  void pause(const std::stop_token& stopped);

  const E_Type _type;
  const std::string _ip;
  const int _port;
  DatabaseFileBuffer<DatabaseFile> _incomingBuffer, _outgoingBuffer;
  DatabaseFileBuffer<std::string> _debugBuffer;
  std::jthread _connectionThread;
};

}  // namespace N_game
