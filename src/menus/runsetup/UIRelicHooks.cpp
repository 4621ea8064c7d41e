#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/text/TextRenderer.h"
#include "hud/board/SilentCopy.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

// A rail with a hook for each relic that is worn, and some bare ones that ask for more.
class UIRelicHooks final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRelicHooks>& type) {
    type.base<engine::Component>()
        .required("hook", &UIRelicHooks::_hook)
        .required("width", &UIRelicHooks::_width)
        .required("distance", &UIRelicHooks::_distance)
        .field("fewest", &UIRelicHooks::_fewest);
  }

 protected:
  void onStart() override {
    _events.join<&UIRelicHooks::hangUp>(E_UIEvent::RelicMenuRequested, this);
    _events.join<&UIRelicHooks::hangUp>(E_UIEvent::RelicActivationUpdated, this);
    hangUp();
  }

 private:
  static std::vector<std::string> wornSigns() {
    std::vector<std::string> signs;
    const Profile& profile = *Profile::singleton();
    for (int i = 0; i < profile.getRelicCount(); ++i) {
      const auto relic = static_cast<E_Relic>(i);
      if (!profile.isRelicActive(relic)) continue;
      signs.push_back(GameParams::getRelicDefinition(relic)->iconString);
    }
    return signs;
  }

  void hangUp() {
    for (engine::SceneObject* old : object().children()) old->destroyNow();
    const std::vector<std::string> worn = wornSigns();
    const int count = std::max(static_cast<int>(worn.size()) + 1, _fewest);
    const float distance = std::min(_distance, _width / static_cast<float>(count));
    for (int i = 0; i < count; ++i) {
      engine::SceneObject& hook = engine::current().instantiate(*_hook, &object());
      const float fromMiddle = static_cast<float>(i) - static_cast<float>(count - 1) / 2;
      hook.setPosition({fromMiddle * distance, 0, 0});
      hook.setScale(engine::Vec3(distance / _distance));
      auto* sign = hook.getInChildren<engine::TextRenderer>();
      sign->setText(i < std::ssize(worn) ? worn[i] : "");
      showOnPanel(hook);
    }
  }

  const engine::Template* _hook = nullptr;  // its text becomes the relic's sign
  float _width = 0;
  float _distance = 0;  // from one to the next, while there is room
  int _fewest = 0;
  Subscriptions _events;
};
const engine::Registered<UIRelicHooks> registeredHooks{"UIRelicHooks"};

}  // namespace
}  // namespace N_game
