/*
 * Keeps one link to another device alive on a thread of its own and moves tables over it. Callers
 * touch only the three buffers, which lock for themselves; the sockets belong to the thread. run
 * gets a peer by connecting or listening, hands it to exchange until the line breaks, and then
 * begins again. Each wait is short and looks at the stop token, so that stop returns soon.
 */
#include "services/kiosk/DatabaseFileConnection.h"

#include "services/kiosk/DatabaseFileMessage.h"
#include "services/kiosk/Socket.h"

namespace N_game {

DatabaseFileConnection::DatabaseFileConnection(std::string ip, int port)
    : _type(E_Type::Client), _ip(std::move(ip)), _port(port) {}

DatabaseFileConnection::DatabaseFileConnection(int port) : _type(E_Type::Listen), _port(port) {}

void DatabaseFileConnection::start() {
  _connectionThread = std::jthread([this](const std::stop_token& stopped) { run(stopped); });
}

void DatabaseFileConnection::stop() { _connectionThread = {}; }  // asks it to end, and waits

void DatabaseFileConnection::run(const std::stop_token& stopped) {
  while (!stopped.stop_requested()) {
    // Made anew in each round, so the old connection is closed before the next one is sought.
    Socket peer;
    try {
      peer = _type == E_Type::Client ? startConnection(stopped) : awaitConnection(stopped);
    } catch (const std::exception& error) {
      _debugBuffer.add(
          (_type == E_Type::Client ? "CLIENT: Failed to connect! " : "SERVER: Failed to listen! ") +
          std::string(error.what()) + " Start over...");
      pause(stopped);
      continue;
    }
    if (!peer) return;  // stopped meanwhile
    try {
      exchange(peer, stopped);
    } catch (const std::exception& error) {
      _debugBuffer.add("Exception thrown! " + std::string(error.what()));
    }
  }
}

Socket DatabaseFileConnection::startConnection(const std::stop_token& stopped) {
  _debugBuffer.add("CLIENT: Starting connection to " + _ip + " on port " + std::to_string(_port));
  Socket peer = Socket::connectTo(_ip, _port, stopped);
  _debugBuffer.add("CLIENT: Connection established");
  return peer;
}

Socket DatabaseFileConnection::awaitConnection(const std::stop_token& stopped) {
  _debugBuffer.add("SERVER: Awaiting connection on port " + std::to_string(_port));
  // The listening socket lives only for this statement. While one device is connected, no other
  // can queue up on the port.
  Socket peer = Socket::listenOn(_port).accept(stopped);
  if (peer) _debugBuffer.add("SERVER: Client connection accepted!");
  return peer;
}

// A slow peer keeps neither side from reading, for both ways are served in turn.
void DatabaseFileConnection::exchange(Socket& peer, const std::stop_token& stopped) {
  engine::Bytes incoming, outgoing;
  std::size_t sent = 0;
  while (!stopped.stop_requested()) {
    // Takes the next table only when the last one is out completely, or messages would mix.
    if (sent == outgoing.size()) {
      const std::optional<DatabaseFile> next = _outgoingBuffer.consume();
      outgoing = next ? DatabaseFileMessage::write(*next) : engine::Bytes{};
      sent = 0;
    }
    // send may take just a part, or nothing when the line is full; the rest follows in the next
    // round.
    sent += outgoing.empty() ? 0 : peer.send(outgoing.data() + sent, outgoing.size() - sent);
    // Also the pause of this loop: without data it waits a moment before it looks for something to
    // send.
    if (!peer.waitForData()) continue;

    peer.receive(incoming);
    while (incoming.size() >= DatabaseFileMessage::headSize) {
      const std::size_t size = DatabaseFileMessage::sizeOf(incoming.data());
      // A message may come in pieces, or several at once. What is incomplete stays in incoming
      // until more arrives.
      if (incoming.size() < size) break;
      const auto end = incoming.begin() + static_cast<std::ptrdiff_t>(size);
      _incomingBuffer.add(DatabaseFileMessage::read({incoming.begin(), end}));
      incoming.erase(incoming.begin(), end);
      _debugBuffer.add("...found data to read!");
    }
  }
}

void DatabaseFileConnection::pause(const std::stop_token& stopped) {
  // 50 naps of 20 milliseconds make one second, cut short by a stop.
  for (int i = 0; i < 50 && !stopped.stop_requested(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  }
}

}  // namespace N_game
