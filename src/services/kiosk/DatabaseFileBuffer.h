#pragma once

#include <array>
#include <mutex>
#include <optional>

namespace N_game {

// Hands things from one thread to another. Of those that nobody has taken, it keeps the newest ten.
template <class T>
class DatabaseFileBuffer {
 public:
  static constexpr std::size_t capacity = 10;

  void add(T item) {
    const std::scoped_lock lock(_mutex);
    _buffer[(_readCursor + _count) % capacity] = std::move(item);
    if (_count == capacity) {
      _readCursor = (_readCursor + 1) % capacity;
    } else {
      ++_count;
    }
  }

  std::optional<T> consume() {
    const std::scoped_lock lock(_mutex);
    if (_count == 0) return std::nullopt;
    --_count;
    return std::exchange(_buffer[std::exchange(_readCursor, (_readCursor + 1) % capacity)], {});
  }

 private:
  std::mutex _mutex;
  std::array<T, capacity> _buffer;
  std::size_t _readCursor = 0;
  std::size_t _count = 0;
};

}  // namespace N_game
