#pragma once

#include <functional>
#include <string>

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "engine/objects/Listeners.h"

namespace N_game {

// The way to the internet. The answer comes on the main thread, at the latest after the time-out.
class Connection {
 public:
  virtual ~Connection() = default;
  virtual bool isReachable() const = 0;  // as the system sees it
  // Asks for a public page that was made for this. An error gives no text.
  virtual void getCheckPage(float timeout, std::function<void(const std::string& body)> answer) = 0;

  static inline Connection* service = nullptr;  // none: the game never asks
};

// Watches whether the machine is online, until the title is left. Only where the saves live on the
// internet; elsewhere it rests and sends nothing.
class InternetMonitor final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(Status, int, Unknown, Connected, NotConnected)

  static void describe(engine::Describe<InternetMonitor>&);

  static bool isMonitorAllowed() { return Connection::service != nullptr; }
  bool isMonitoring() const { return _isMonitoring; }
  bool isRunning() const { return _isRunning; }
  Status status() const { return _status; }
  engine::Listeners<Status>& onStatusChanged() { return _onStatusChanged; }

  void StartMonitor(float delay = 10);  // seconds between two checks
  void StopMonitor();

 protected:
  void onEnabled() override;
  void onDisabled() override;
  void onFrame(float time) override;
  void onFocus(bool hasFocus) override;

 private:
  void Run();
  void Stop();
  void onTitleScreenFinished() { StopMonitor(); }
  void check();
  void take(const std::string& body);
  void SetStatus(Status status);

  bool _isMonitoring = false;
  bool _isRunning = false;
  bool _isAsking = false;
  int _request = 0;  // answers to any other come too late
  Status _status = Status::Unknown;
  float _delay = 0;
  float _untilNext = 0;
  engine::Listeners<Status> _onStatusChanged;
  Subscriptions _events;
};

}  // namespace N_game
