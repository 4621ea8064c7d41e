#include "app/flow/AutoDontDestroy.h"

#include "app/flow/DoNotDestroyOnLoadManager.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

const engine::Registered<AutoDontDestroy> registered{"AutoDontDestroy"};

}  // namespace

void AutoDontDestroy::describe(engine::Describe<AutoDontDestroy>& type) {
  type.base<engine::Component>().field("autoDontDestroyOnLoad",
                                       &AutoDontDestroy::_autoDontDestroyOnLoad);
}

void AutoDontDestroy::onCreated() {
  for (const auto& kept : _autoDontDestroyOnLoad) {
    if (kept) DoNotDestroyOnLoadManager::add(*kept);
  }
}

}  // namespace N_game
