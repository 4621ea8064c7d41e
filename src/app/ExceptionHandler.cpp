#include "app/ExceptionHandler.h"

#include <thread>

#include "board/BoardActor.h"

namespace N_game {

static const engine::Registered<ExceptionHandler> registered{"ExceptionHandler"};

void ExceptionHandler::onEnabled() {
  _inbox = std::make_shared<Inbox>();
  _listener = engine::log().addListener(
      [this, inbox = _inbox, main = std::this_thread::get_id()](const engine::LogMessage& message) {
        if (message.kind != engine::LogKind::Exception) return;
        if (std::this_thread::get_id() == main) return report(message);
        const std::lock_guard lock(inbox->mutex);
        inbox->messages.push_back(message);
      });
}

void ExceptionHandler::onFrame(float) {
  std::vector<engine::LogMessage> messages;
  {
    const std::lock_guard lock(_inbox->mutex);
    messages.swap(_inbox->messages);
  }
  for (const engine::LogMessage& message : messages) report(message);
}

void ExceptionHandler::onDisabled() { engine::log().removeListener(_listener); }

void ExceptionHandler::report(const engine::LogMessage& message) {
  const BoardEventProcessing board = BoardActor::describeProcessing();
  _lastLog = message.text + "\nEvent: " + engine::enumName(board.event) +
             "\nActor: " + board.actor + "\n" +
             (board.condition.empty() ? "" : board.condition + " \\ ") +
             "\nAction: " + board.action + "\nContext: " + board.context + "\n" +
             message.stackTrace + "\n";
  _hasNewException = true;
}

}  // namespace N_game
