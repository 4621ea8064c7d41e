#pragma once

#include <mutex>

#include "engine/objects/Component.h"
#include "engine/system/Log.h"

namespace N_game {

// Keeps a report of the last exception, with what the board was doing when it was thrown.
class ExceptionHandler final : public engine::Component {
 public:
  const std::string& lastLog() const { return _lastLog; }
  bool hasNewException() const { return _hasNewException; }

 protected:
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override;

 private:
  // Exceptions of other threads, which must not look at the board.
  struct Inbox {
    std::mutex mutex;
    std::vector<engine::LogMessage> messages;
  };

  void report(const engine::LogMessage& message);

  std::string _lastLog;
  bool _hasNewException = false;
  int _listener = 0;
  std::shared_ptr<Inbox> _inbox;
};

}  // namespace N_game
