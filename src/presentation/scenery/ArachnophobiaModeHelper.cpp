/*
 * Switches two lists of objects against each other by one setting: the first is active while it is
 * on, the second while it is off. The setting is read when the component is enabled and again when
 * the settings menu is asked to close, so a change made there shows without a reload.
 */
#include "app/Settings.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Puts something else in the place of spiders, for those who'd rather not.
class ArachnophobiaModeHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<ArachnophobiaModeHelper>& type) {
    type.base<engine::Component>()
        .field("objectsToTurnOn", &ArachnophobiaModeHelper::_objectsToTurnOn)
        .field("objectsToTurnOff", &ArachnophobiaModeHelper::_objectsToTurnOff);
  }

 protected:
  void onEnabled() override {
    // The event tells of later changes alone, so the present state has to be applied here.
    runModeCheck();
    _events.join<&ArachnophobiaModeHelper::runModeCheck>(E_UIEvent::SettingsMenuCloseRequested,
                                                         this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void runModeCheck() {
    const Settings* settings = Settings::singleton();
    // Without settings the mode counts as off.
    const bool isOn = settings && settings->getBoolValue(Settings::E_Setting::Arachnophobia);
    for (const auto& object : _objectsToTurnOn) object->setActive(isOn);
    for (const auto& object : _objectsToTurnOff) object->setActive(!isOn);
  }

  std::vector<engine::Ref<engine::SceneObject>> _objectsToTurnOn, _objectsToTurnOff;
  Subscriptions _events;
};
const engine::Registered<ArachnophobiaModeHelper> registered{"ArachnophobiaModeHelper"};

}  // namespace
}  // namespace N_game
