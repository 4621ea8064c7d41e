#include "engine/system/Log.h"

#include <execinfo.h>

#include <cstdio>
#include <cstdlib>

namespace engine {
namespace {

std::string readStackTrace() {
  std::array<void*, 32> frames;
  const int count = backtrace(frames.data(), static_cast<int>(frames.size()));
  std::string text;
  if (char** names = backtrace_symbols(frames.data(), count)) {
    for (int i = 2; i < count; ++i) text += std::string(names[i]) + "\n";
    std::free(names);
  }
  return text;
}

}  // namespace

Log& log() {
  static Log log;
  return log;
}

int Log::addListener(Listener listener) {
  const std::scoped_lock lock(_mutex);
  _listeners.emplace_back(++_lastNumber, std::make_shared<Listener>(std::move(listener)));
  return _lastNumber;
}

void Log::removeListener(int number) {
  const std::scoped_lock lock(_mutex);
  std::erase_if(_listeners, [&](const auto& entry) { return entry.first == number; });
}

void Log::write(LogKind kind, std::string text) {
  static constexpr const char* marks[] = {"", "warning: ", "error: ", "exception: "};
  std::vector<std::shared_ptr<Listener>> listeners;
  {
    const std::scoped_lock lock(_mutex);
    if (_isPrinting) std::fprintf(stderr, "%s%s\n", marks[static_cast<int>(kind)], text.c_str());
    for (const auto& entry : _listeners) listeners.push_back(entry.second);
  }
  if (listeners.empty()) return;
  LogMessage message{kind, std::move(text), {}};
  if (kind >= LogKind::Error) message.stackTrace = readStackTrace();
  for (const auto& listener : listeners) (*listener)(message);
}

}  // namespace engine
