#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "menus/settings/UISettingsEntry.h"

namespace N_game {
namespace {

// Keeps what the player told the platform, which had asked whether it may send notifications.
class UISettingsNotificationsHelper final : public engine::Component {
 public:
  using Self = UISettingsNotificationsHelper;
  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("settingsEntry", &Self::_settingsEntry);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::onAnswered>(E_UIEvent::AppleNotificationPermRequestComplete, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onAnswered(bool isAllowed) {
    Settings::singleton()->updateValue(Settings::E_Setting::Notifications, isAllowed);
    _settingsEntry->init();
  }

  engine::Ref<UISettingsEntry> _settingsEntry;
  Subscriptions _events;
};
const engine::Registered<UISettingsNotificationsHelper> registered{"UISettingsNotificationsHelper"};

}  // namespace
}  // namespace N_game
