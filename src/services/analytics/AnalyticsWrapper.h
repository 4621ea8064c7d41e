#pragma once

#include <functional>

#include "services/analytics/WebEvent.h"

namespace N_game {

// Whoever counts what players do. Nobody does until one is set.
struct AnalyticsWrapper {
  using EventData = std::vector<N_application::WebEvent::Property>;

  static inline std::function<void(const std::string& eventName, const EventData&)> service;
  static void CustomEvent(const std::string& eventName, const EventData& eventData) {
    if (service) service(eventName, eventData);
  }
};

}  // namespace N_game
