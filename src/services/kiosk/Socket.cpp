/*
 * Wraps TCP sockets so that no call blocks for long. The sockets are non-blocking; waiting is done
 * by poll in short moments, between which connectTo and accept look at the stop token and give
 * back an empty Socket when asked to end. Errors become exceptions, and the destructor closes the
 * handle on each way out.
 */
#include "services/kiosk/Socket.h"

#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <memory>
#include <stdexcept>
#include <system_error>

namespace N_game {
namespace {

constexpr int momentInMilliseconds = 20;

// Must wrap the system call directly, for another call in between could change errno.
int checked(int result) {
  if (result < 0) throw std::system_error(errno, std::generic_category());
  return result;
}

// A device that was switched off says no goodbye. Without this its place would stay taken.
void noticeSilence(int handle) {
  // After 10 quiet seconds, 3 probes go out 5 seconds apart: a dead peer is noticed after about 25
  // seconds, the same limit as for sent data that nobody confirms.
  const auto set = [handle](int level, int option, int value) {
    checked(setsockopt(handle, level, option, &value, sizeof(value)));
  };
  set(SOL_SOCKET, SO_KEEPALIVE, 1);
  set(IPPROTO_TCP, TCP_KEEPIDLE, 10);  // seconds
  set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
  set(IPPROTO_TCP, TCP_KEEPCNT, 3);
  set(IPPROTO_TCP, TCP_USER_TIMEOUT, 25'000);  // milliseconds, for what was sent
}

}  // namespace

Socket::~Socket() {
  if (_handle >= 0) close(_handle);
}

bool Socket::waitFor(short events) const {
  pollfd state{_handle, events, 0};
  const int ready = poll(&state, 1, momentInMilliseconds);
  // A signal that interrupts poll counts as nothing ready; the callers ask again anyway.
  return checked(ready < 0 && errno == EINTR ? 0 : ready) > 0;
}

bool Socket::waitForData() const { return waitFor(POLLIN); }

Socket Socket::connectTo(const std::string& host, int port, const std::stop_token& stopped) {
  addrinfo wanted{};
  wanted.ai_family = AF_INET;
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* found = nullptr;
  const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found);
  if (error) throw std::runtime_error(gai_strerror(error));
  const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> address(found, &freeaddrinfo);

  Socket socket(checked(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)));
  noticeSilence(socket._handle);
  if (connect(socket._handle, address->ai_addr, address->ai_addrlen) == 0) return socket;
  // EINPROGRESS is the usual answer of a non-blocking connect; anything else has failed, and -1
  // makes checked throw errno.
  if (errno != EINPROGRESS) checked(-1);
  while (!socket.waitFor(POLLOUT)) {
    if (stopped.stop_requested()) return {};
  }
  int outcome = 0;
  socklen_t size = sizeof(outcome);
  // Writable means only that the attempt is over. Whether it succeeded is told by SO_ERROR.
  checked(getsockopt(socket._handle, SOL_SOCKET, SO_ERROR, &outcome, &size));
  if (outcome) throw std::system_error(outcome, std::generic_category());
  return socket;
}

Socket Socket::listenOn(int port) {
  Socket socket(checked(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0)));
  const int yes = 1;  // also right after the last connection there
  checked(setsockopt(socket._handle, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes)));
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_port = htons(static_cast<std::uint16_t>(port));
  checked(bind(socket._handle, reinterpret_cast<const sockaddr*>(&address), sizeof(address)));
  checked(listen(socket._handle, 1));
  return socket;
}

Socket Socket::accept(const std::stop_token& stopped) const {
  while (!waitFor(POLLIN)) {
    if (stopped.stop_requested()) return {};
  }
  // The flags are given again, since on Linux an accepted socket doesn't inherit them from the
  // listening one.
  Socket peer(checked(accept4(_handle, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)));
  noticeSilence(peer._handle);
  return peer;
}

void Socket::receive(engine::Bytes& to) const {
  std::uint8_t some[16 * 1024];
  const ssize_t count = recv(_handle, some, sizeof(some), 0);
  // After a successful wait, 0 bytes mean the end of the stream, not a lack of data. Throwing
  // makes the owner connect anew.
  if (count == 0) throw std::runtime_error("the other side has closed the connection");
  if (count < 0 && (errno == EAGAIN || errno == EINTR)) return;
  checked(static_cast<int>(count));
  to.insert(to.end(), some, some + count);
}

std::size_t Socket::send(const std::uint8_t* data, std::size_t size) const {
  // Without MSG_NOSIGNAL, writing to a closed connection would raise SIGPIPE, which by default
  // ends the process.
  const ssize_t count = ::send(_handle, data, size, MSG_NOSIGNAL);
  if (count < 0 && (errno == EAGAIN || errno == EINTR)) return 0;
  // Only the sign matters here, so a large count is never squeezed into an int.
  checked(static_cast<int>(std::min<ssize_t>(count, 0)));
  return static_cast<std::size_t>(count);
}

}  // namespace N_game
