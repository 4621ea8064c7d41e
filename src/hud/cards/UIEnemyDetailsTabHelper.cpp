#include "hud/cards/UIEnemyPanelInfo.h"

namespace N_game {
namespace {

// The button that shows what is known of all enemies while it is held.
class UIEnemyDetailsTabHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyDetailsTabHelper>& type) {
    type.base<engine::Component>()
        .required("enemyUIPanels", &UIEnemyDetailsTabHelper::_enemyUIPanels)
        .method("setButtonHeld", &UIEnemyDetailsTabHelper::setButtonHeld);
  }

 private:
  void setButtonHeld(bool isHeld) {
    for (const auto& panel : _enemyUIPanels) panel->broadcastHover(isHeld);
  }

  std::vector<engine::Ref<UIEnemyPanelInfo>> _enemyUIPanels;
};
const engine::Registered<UIEnemyDetailsTabHelper> registered{"UIEnemyDetailsTabHelper"};

}  // namespace
}  // namespace N_game
