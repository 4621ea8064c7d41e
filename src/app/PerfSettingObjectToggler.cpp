#include "app/PerfSettingObjectToggler.h"

#include "app/PerfMan.h"
#include "app/events/GameEventDispatcher.h"
#include "engine/objects/SceneObject.h"

namespace N_application {

using N_game::E_GameEvent;
using N_game::GameEventDispatcher;

void PerfObjectToggleData::describe(engine::Describe<PerfObjectToggleData>& type) {
  type.required("perfProfileType", &PerfObjectToggleData::perfProfileType)
      .required("objectsToToggle", &PerfObjectToggleData::objectsToToggle);
}

void PerfSettingObjectToggler::describe(engine::Describe<PerfSettingObjectToggler>& type) {
  type.field("toggleSets", &PerfSettingObjectToggler::_toggleSets)
      .method("updateSets", &PerfSettingObjectToggler::updateSets);
}
static const engine::Registered<PerfSettingObjectToggler> registered{"PerfSettingObjectToggler"};

void PerfSettingObjectToggler::onEnabled() {
  updateSets();
  if (auto* bus = GameEventDispatcher::singleton()) {
    bus->addListener(E_GameEvent::EGE_PerfSettingUpdated,
                     EventHandler::to<&PerfSettingObjectToggler::updateSets>(this));
  }
}

void PerfSettingObjectToggler::onDisabled() {
  if (auto* bus = GameEventDispatcher::singleton()) {
    bus->removeListener(E_GameEvent::EGE_PerfSettingUpdated,
                        EventHandler::to<&PerfSettingObjectToggler::updateSets>(this));
  }
}

void PerfSettingObjectToggler::updateSets() {
  const PerfMan* perfMan = PerfMan::singleton();
  if (!perfMan) return;
  const E_PerfProfileTypes tier = perfMan->currentPerfProfile().profileType;
  for (const PerfObjectToggleData& set : _toggleSets) {
    for (const engine::Ref<engine::SceneObject>& object : set.objectsToToggle) {
      if (object) object->setActive(tier >= set.perfProfileType);
    }
  }
}

}  // namespace N_application
