// Each hands on to one service what the tracker notes.
#include <deque>

#include "engine/objects/Component.h"
#include "services/analytics/Tracker.h"
#include "services/platform/MixPanelMan.h"
#include "services/platform/PlayFabMan.h"

namespace N_game {
namespace {

using N_application::Tracker;
using N_application::TrackerEvent;
using N_application::WebEvent;

// Listens to the tracker while it is enabled; a subclass only says what becomes of one event. What
// is posted while it is disabled doesn't reach it later.
class EventProcessor : public engine::Component {
 public:
  static void describe(engine::Describe<EventProcessor>& type) { type.base<engine::Component>(); }

 protected:
  void onEnabled() override { Tracker::singleton().addListener(listener()); }
  void onDisabled() override { Tracker::singleton().removeListener(listener()); }
  virtual void onEventAdded(const TrackerEvent& event) = 0;

 private:
  Tracker::OnEventAdded listener() {
    // Built anew on each call, yet equal for the same object, which is how removeListener finds
    // it. The call stays virtual and so ends in the subclass.
    return Tracker::OnEventAdded::to<&EventProcessor::onEventAdded>(this);
  }
};

class MixPanelEventProcessor final : public EventProcessor {
 public:
  static void describe(engine::Describe<MixPanelEventProcessor>& type) {
    type.base<EventProcessor>();
  }

 protected:
  void onEventAdded(const TrackerEvent& event) override {
    MixPanelMan::tryPostEvent(event.serializeForWeb());
  }
};
const engine::Registered<MixPanelEventProcessor> registered{"MixPanelEventProcessor"};

// One after the other. What doesn't arrive is sent again, each time after a longer wait.
class PlayfabEventProcessor final : public EventProcessor {
 public:
  static void describe(engine::Describe<PlayfabEventProcessor>& type) {
    type.base<EventProcessor>();
  }

 protected:
  void onEventAdded(const TrackerEvent& event) override {
    // Turned into a WebEvent at once, so the queue needs no hold on the event itself.
    if (PlayFabMan::takeEvent) _eventQueue.push_back(event.serializeForWeb());
  }

  void onFrame(float time) override {
    _timeUntilNextAttempt -= time;
    if (_eventQueue.empty() || _waitingOnResponse || _timeUntilNextAttempt > 0) return;
    // Set before the call, so that an answer given at once can clear it. The event stays at the
    // front until it has arrived, which keeps the order.
    _waitingOnResponse = true;
    PlayFabMan::singleton().tryPostEvent(
        _eventQueue.front(), [self = engine::Ref<PlayfabEventProcessor>(this)](bool success) {
          // The answer may come when the component is already gone.
          if (self) self->onEventSubmissionCompleted(success);
        });
  }

 private:
  void onEventSubmissionCompleted(bool success) {
    _waitingOnResponse = false;
    if (success) {
      _eventQueue.pop_front();
      _nextDelayDuration = shortestDelay;
    } else {
      // Failures in a row wait 1, 2, 4 and so on up to 512 seconds, then 600 each time. A success
      // brings the next delay back to 1.
      _timeUntilNextAttempt = _nextDelayDuration;
      _nextDelayDuration = std::min(_nextDelayDuration * 2, longestDelay);
    }
  }

  static constexpr float shortestDelay = 1, longestDelay = 600;  // seconds

  std::deque<WebEvent> _eventQueue;
  float _nextDelayDuration = shortestDelay;
  float _timeUntilNextAttempt = 0;
  bool _waitingOnResponse = false;
};
const engine::Registered<PlayfabEventProcessor> registered{"PlayfabEventProcessor"};

}  // namespace
}  // namespace N_game
