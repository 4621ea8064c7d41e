#pragma once

#include "engine/objects/Life.h"

namespace engine {

// How many scenes have been built. By this the renderer notices a new one.
struct ScenesMade final : Living {
  int count = 0;
};

}  // namespace engine
