#pragma once

#include "engine/objects/Life.h"

namespace engine {

// How many scenes have been built: whoever keeps up with them compares.
struct ScenesMade final : Living {
  int count = 0;
};

}  // namespace engine
