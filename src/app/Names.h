#pragma once

namespace N_application {}
namespace N_extensions {}

// The game speaks of the application frame and its helpers without their namespaces.
namespace N_game {
using namespace N_application;
using namespace N_extensions;
}  // namespace N_game
