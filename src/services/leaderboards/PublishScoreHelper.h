#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_game {

// Brings the runs of the last days to the platform's leaderboards, one at a time, until each has
// arrived. Rests where there is no such service.
class PublishScoreHelper final : public engine::Component {
 public:
  void onRunResultsPublished(bool success, std::int64_t publishedResultTimestamp);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  static constexpr float PUBLISH_DELAY = 5;  // seconds from one attempt to the next
  static constexpr float TIMEOUT_DELAY = 10;

  void publishNext();
  void hurry() { _timeUntilNextPublish = 0; }

  std::int64_t _lastPublishTimestamp = 0;  // of the run that is on its way; 0: none
  float _timeUntilNextPublish = PUBLISH_DELAY;
  float _timeUntilTimeout = TIMEOUT_DELAY;
  Subscriptions _events;
};

}  // namespace N_game
