#pragma once

#include <stop_token>
#include <string>

#include "engine/system/Files.h"

namespace N_game {

// A TCP socket whose waits end soon after a stop is asked for. Each call throws when it fails.
class Socket {
 public:
  Socket() = default;
  Socket(Socket&& other) noexcept : _handle(std::exchange(other._handle, -1)) {}
  Socket& operator=(Socket&& other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  ~Socket();

  static Socket connectTo(const std::string& host, int port, const std::stop_token& stopped);
  static Socket listenOn(int port);
  Socket accept(const std::stop_token& stopped) const;

  explicit operator bool() const { return _handle >= 0; }
  bool waitForData() const;                                            // for a moment
  void receive(engine::Bytes& to) const;                               // adds what is there
  std::size_t send(const std::uint8_t* data, std::size_t size) const;  // how much went out

 private:
  explicit Socket(int handle) : _handle(handle) {}
  bool waitFor(short events) const;

  int _handle = -1;
};

}  // namespace N_game
