#pragma once

#include "engine/system/Log.h"

namespace N_game {

// What the platform's services are doing, for whoever looks for a mistake.
struct ConsoleDebug {
  static void Log(const std::string& message) { engine::log().info(message); }
};

}  // namespace N_game
