#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

// Says for a moment that the connection is gone.
class OfflineToastController final : public engine::Component {
 public:
  using Self = OfflineToastController;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("messageGO", &Self::_messageGO)
        .field("displayTime", &Self::_displayTime);
  }

 protected:
  void onEnabled() override { ConsoleHelper::OnlineModeChanged.add(listener()); }
  void onDisabled() override { ConsoleHelper::OnlineModeChanged.remove(listener()); }

  void onFrame(float time) override {
    if (!_messageGO->isActive()) return;
    _timer -= time;
    if (_timer < 0) _messageGO->setActive(false);
  }

 private:
  engine::Delegate<bool> listener() {
    return engine::Delegate<bool>::to<&Self::OnlineModeChanged>(this);
  }

  void OnlineModeChanged(bool isOnlineMode) {
    if (isOnlineMode) return;
    _timer = _displayTime;
    _messageGO->setActive(true);
  }

  engine::Ref<engine::SceneObject> _messageGO;
  float _displayTime = 4;  // seconds
  float _timer = 0;
};
const engine::Registered<OfflineToastController> registered{"OfflineToastController"};

}  // namespace
}  // namespace N_game
