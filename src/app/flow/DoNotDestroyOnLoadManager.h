#pragma once

#include <vector>

#include "engine/objects/Life.h"

namespace engine {
class SceneObject;
}

namespace N_game {

// Knows the objects that outlive their scene, so that a hard restart can clear them away.
class DoNotDestroyOnLoadManager {
 public:
  static void add(engine::SceneObject& object);
  static void destroyAll();  // at once, the last added first

 private:
  static std::vector<engine::Ref<engine::SceneObject>> _trackedObjects;
};

}  // namespace N_game
