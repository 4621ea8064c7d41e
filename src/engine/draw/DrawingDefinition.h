#pragma once

#include "engine/data/Asset.h"
#include "engine/data/Describe.h"

namespace engine {

// What holds for all drawing of the game. There is one.
class DrawingDefinition final : public Asset {
 public:
  static void describe(Describe<DrawingDefinition>&);

  std::vector<std::string> sortingLayers{"default"};  // the last one covers all others
};

}  // namespace engine
