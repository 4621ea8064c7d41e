#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "engine/data/Enum.h"

namespace engine {

ENGINE_ENUM(LogKind, int, Info, Warning, Error, Exception)

struct LogMessage {
  LogKind kind;
  std::string text;
  std::string stackTrace;  // of errors and exceptions
};

// Takes messages from every thread.
class Log {
 public:
  using Listener = std::function<void(const LogMessage&)>;

  void info(std::string text) { write(LogKind::Info, std::move(text)); }
  void warning(std::string text) { write(LogKind::Warning, std::move(text)); }
  void error(std::string text) { write(LogKind::Error, std::move(text)); }
  void exception(std::string text) { write(LogKind::Exception, std::move(text)); }

  // Listeners are called on the thread that wrote the message. The number removes one again.
  int addListener(Listener listener);
  void removeListener(int number);
  void setPrinting(bool isPrinting) { _isPrinting = isPrinting; }

 private:
  void write(LogKind kind, std::string text);

  std::mutex _mutex;
  std::vector<std::pair<int, std::shared_ptr<Listener>>> _listeners;
  int _lastNumber = 0;
  bool _isPrinting = true;
};

Log& log();  // the one log of the program

}  // namespace engine
