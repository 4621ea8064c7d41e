#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Hides what has no part in a daily puzzle or a weekly challenge, as the relics that are worn.
class UIRunTypeDisableHelper final : public engine::Component {
 public:
  using Self = UIRunTypeDisableHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .field("disableDuringDaily", &Self::_disableDuringDaily)
        .field("disableDuringWeekly", &Self::_disableDuringWeekly)
        .required("gosToDisable", &Self::_gosToDisable);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::refresh>(E_UIEvent::LeftWallEnterRequested, this);
    _events.join<&Self::onCharacterSelectEnter>(E_UIEvent::CharacterSelectMenuEnterRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refresh() {
    const E_RunType run = Profile::singleton()->activeRunType();
    setGOsActive(!(_disableDuringDaily && run == E_RunType::DailyPuzzle) &&
                 !(_disableDuringWeekly && run == E_RunType::WeeklyChallenge));
  }
  void onCharacterSelectEnter() { setGOsActive(true); }
  void setGOsActive(bool areActive) const {
    for (const auto& object : _gosToDisable) object->setActive(areActive);
  }

  // Authored
  bool _disableDuringDaily = false;
  bool _disableDuringWeekly = false;
  std::vector<engine::Ref<engine::SceneObject>> _gosToDisable;

  Subscriptions _events;
};
const engine::Registered<UIRunTypeDisableHelper> registered{"UIRunTypeDisableHelper"};

}  // namespace
}  // namespace N_game
