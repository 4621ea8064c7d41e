#pragma once

#include "engine/objects/Component.h"

namespace engine {

// What content may ask of the program as a whole.
class Program final : public Component {
 public:
  static void describe(Describe<Program>&);

  void quit();
  void openScene(std::string name);  // in place of all others
};

}  // namespace engine
