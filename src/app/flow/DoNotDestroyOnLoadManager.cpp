#include "app/flow/DoNotDestroyOnLoadManager.h"

#include "engine/objects/SceneObject.h"

namespace N_game {

std::vector<engine::Ref<engine::SceneObject>> DoNotDestroyOnLoadManager::_trackedObjects;

void DoNotDestroyOnLoadManager::add(engine::SceneObject& object) {
  object.keepAcrossScenes();
  _trackedObjects.emplace_back(&object);
}

void DoNotDestroyOnLoadManager::destroyAll() {
  auto tracked = std::exchange(_trackedObjects, {});
  for (auto object = tracked.rbegin(); object != tracked.rend(); ++object) {
    if (*object) (*object)->destroyNow();
  }
}

}  // namespace N_game
