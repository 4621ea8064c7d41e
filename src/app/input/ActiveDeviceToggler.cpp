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
  for (std::size_t i = 0; i < _targets.size(); ++i) {
    if (_targets[i]) _targets[i]->setActive(i == device);
  }
}

}  // namespace N_game
