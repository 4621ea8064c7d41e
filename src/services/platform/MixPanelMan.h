#pragma once

#include "services/analytics/AnalyticsWrapper.h"

namespace N_game {

// A service that would count what players do.
struct MixPanelMan {
  static void tryLogin(const std::string&) {}
  static void tryPostEvent(const N_application::WebEvent& event) {
    AnalyticsWrapper::CustomEvent(event.id, event.properties);
  }
};

}  // namespace N_game
