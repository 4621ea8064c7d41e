#include "app/input/ActiveDeviceToggler.h"

#include "app/input/Control.h"

namespace N_game {

void ActiveDeviceToggler::describe(engine::Describe<ActiveDeviceToggler>& type) {
  type.field("targets", &ActiveDeviceToggler::_targets);
}
static const engine::Registered<ActiveDeviceToggler> registered{"ActiveDeviceToggler"};

void ActiveDeviceToggler::onEnabled() {
  apply();
  Control::addActiveDeviceChangedListener(
      engine::Delegate<>::to<&ActiveDeviceToggler::apply>(this));
}

void ActiveDeviceToggler::onDisabled() {
  Control::removeActiveDeviceChangedListener(
      engine::Delegate<>::to<&ActiveDeviceToggler::apply>(this));
}

void ActiveDeviceToggler::apply() {
  const auto device = static_cast<std::size_t>(Control::getLastActiveDevice());
  const engine::SceneObject* shown = device < _targets.size() ? _targets[device].get() : nullptr;
  for (const auto& target : _targets) {
    if (target) target->setActive(target == shown);
  }
}

}  // namespace N_game
