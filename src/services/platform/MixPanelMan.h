#pragma once

#include <string>

#include "services/analytics/WebEvent.h"

namespace N_game {

// A service that would count what players do. Nothing is sent.
struct MixPanelMan {
  static void tryLogin(const std::string&) {}
  static void tryPostEvent(const N_application::WebEvent&) {}
};

}  // namespace N_game
