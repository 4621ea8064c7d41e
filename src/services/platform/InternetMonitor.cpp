#include "services/platform/InternetMonitor.h"

#include "app/events/UIEventDispatcher.h"

namespace N_game {
namespace {

const engine::Registered<InternetMonitor> registered{"InternetMonitor"};

constexpr float defaultReachabilityDelay = 5;  // seconds
constexpr float defaultTimeout = 10;

}  // namespace

void InternetMonitor::describe(engine::Describe<InternetMonitor>& type) {
  type.base<engine::Component>();
}

void InternetMonitor::onEnabled() {
  _events.join<&InternetMonitor::onTitleScreenFinished>(E_UIEvent::TitleScreenFinished, this);
  StartMonitor();
}

void InternetMonitor::onDisabled() {
  _events.leave();
  StopMonitor();
}

void InternetMonitor::onFocus(bool hasFocus) {
  if (!_isMonitoring) return;
  if (hasFocus) return Run();
  Stop();
}

void InternetMonitor::StartMonitor(float delay) {
  if (!isMonitorAllowed()) return;
  _isMonitoring = true;
  _delay = delay;
  Run();
}

void InternetMonitor::StopMonitor() {
  if (!std::exchange(_isMonitoring, false)) return;
  Stop();
  _status = Status::Unknown;
}

void InternetMonitor::Run() {
  if (std::exchange(_isRunning, true)) return;
  _untilNext = 0;
}

void InternetMonitor::Stop() {
  if (!std::exchange(_isRunning, false)) return;
  ++_request;
  _isAsking = false;
  _status = Status::Unknown;
}

void InternetMonitor::onFrame(float time) {
  if (!_isRunning || _isAsking || !isMonitorAllowed()) return;
  _untilNext -= time;
  if (_untilNext <= 0) check();
}

void InternetMonitor::check() {
  if (!Connection::service->isReachable()) {
    _untilNext = defaultReachabilityDelay;
    return SetStatus(Status::NotConnected);
  }
  _isAsking = true;
  Connection::service->getCheckPage(
      defaultTimeout,
      [self = engine::Ref<InternetMonitor>(this), request = ++_request](const std::string& body) {
        if (self && request == self->_request) self->take(body);
      });
}

void InternetMonitor::take(const std::string& body) {
  ++_request;
  _isAsking = false;
  _untilNext = _delay;
  SetStatus(body.find("Success") == std::string::npos ? Status::NotConnected : Status::Connected);
}

void InternetMonitor::SetStatus(Status status) {
  if (std::exchange(_status, status) == status) return;
  _onStatusChanged(status);
  if (status == Status::NotConnected)
    UIEventDispatcher::fireEvent(E_UIEvent::AppleCloudSaveRetrieveAttempted, false);
}

}  // namespace N_game
