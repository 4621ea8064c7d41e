#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/TextId.h"
#include "hud/frame/FritzText.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Says where in the run this board lies.
class UILevelInfo final : public engine::Component {
 public:
  static void describe(engine::Describe<UILevelInfo>& type) {
    type.base<engine::Component>()
        .required("levelLabel", &UILevelInfo::_levelLabel)
        .required("worldNames", &UILevelInfo::_worldNames);
  }

 protected:
  void onEnabled() override {
    refreshText();
    _events.join<&UILevelInfo::refreshText>(E_GameEvent::EGE_StringTablesLoaded, this);
    _events.join<&UILevelInfo::refreshText>(E_UIEvent::LeftWallEnterRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refreshText() {
    const Profile& profile = *Profile::singleton();
    const TextId& name = _worldNames.at(profile.currentWorldIndexModEndless());
    _levelLabel->setText(sceneText(name) + " " + std::to_string(profile.getCurrentDepth()));
    fritz(*_levelLabel);
  }

  engine::Ref<engine::TextRenderer> _levelLabel;
  std::vector<TextId> _worldNames;  // by world
  Subscriptions _events;
};
const engine::Registered<UILevelInfo> registered{"UILevelInfo"};

}  // namespace
}  // namespace N_game
