#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/texts/StringProcessor.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "menus/debug/DebugKeys.h"
#include "menus/debug/DialogTestHelper.h"
#include "menus/debug/EquipmentTestHelper.h"
#include "menus/saves/SaveReconciliationRequestedData.h"
#include "run/profile/Profile.h"
#include "services/achievements/AchievementTracker.h"

namespace N_game {
namespace {

using Objects = std::vector<engine::Ref<engine::SceneObject>>;

void toggle(engine::SceneObject& object) { object.setActive(!object.isActive()); }

// Opens the developers' menus, and hides what is in the way.
class UIDebugPanelUtility final : public engine::Component {
 public:
  using Self = UIDebugPanelUtility;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .field("thingsToHide", &Self::_thingsToHide)
        .required("equipmentScript", &Self::_equipmentScript)
        .required("equipmentMenu", &Self::_equipmentMenu)
        .required("dialogScript", &Self::_dialogScript)
        .required("dialogMenu", &Self::_dialogMenu)
        .method("unlockAllRelics", &Self::unlockAllRelics)
        .method("dumpAchievements", &Self::dumpAchievements);
  }

 protected:
  void onFrame(float) override {
    if (isDebugKeyPressed(engine::Key::Q)) {
      toggle(*_dialogMenu);
      _dialogScript->initializeDialogDB();
    }
    if (isDebugKeyPressed(engine::Key::A)) {
      toggle(*_equipmentMenu);
      _equipmentScript->toggleMenu();
    }
    if (isDebugKeyPressed(engine::Key::Z)) {
      for (const auto& thing : _thingsToHide) toggle(*thing);
    }
    if (isDebugKeyPressed(engine::Key::U)) askWhichSave();
    constexpr engine::Key shows[] = {engine::Key::Digit1, engine::Key::Digit2, engine::Key::Digit3,
                                     engine::Key::Digit4};
    for (int i = 0; i < static_cast<int>(std::size(shows)); ++i) {
      if (isDebugKeyPressed(shows[i])) ApplicationStateMachine::DEBUG_tryShow(i + 1);
    }
  }

 private:
  // As after playing on two devices
  static void askWhichSave() {
    const std::string now = StringProcessor::moment(engine::services().clock.localNow());
    UIEventDispatcher::fireEvent(E_UIEvent::SaveReconciliationPromptRequested,
                                 SaveReconciliationRequestedData{.entry1DeviceName = "PC",
                                                                 .entry1LastPlayedTime = now,
                                                                 .entry2DeviceName = "iPad",
                                                                 .entry2LastPlayedTime = now,
                                                                 .entry2RelicsUnlocked = "11"});
  }
  void dumpAchievements() { AchievementTracker::DEBUGdumpToLog(); }
  void unlockAllRelics() { Profile::singleton()->unlockAllRelics(); }

  Objects _thingsToHide;
  engine::Ref<EquipmentTestHelper> _equipmentScript;
  engine::Ref<engine::SceneObject> _equipmentMenu;
  engine::Ref<DialogTestHelper> _dialogScript;
  engine::Ref<engine::SceneObject> _dialogMenu;
};
const engine::Registered<UIDebugPanelUtility> registered{"UIDebugPanelUtility"};

// Clears the view of the board for a trailer. After the first time, the hero's callouts beside the
// board are shown only while the view is clear.
class Trailer_UISidePanelHider final : public engine::Component {
 public:
  static void describe(engine::Describe<Trailer_UISidePanelHider>& type) {
    type.base<engine::Component>().required("GOsToHide", &Trailer_UISidePanelHider::GOsToHide);
  }

 protected:
  void onFrame(float) override {
    if (GOsToHide.empty() || !isDebugKeyPressed(engine::Key::I)) return;
    for (const auto& panel : GOsToHide) toggle(*panel);
    GameParams::DEBUG_toggleUIHeroCallouts(GOsToHide.front()->isActive());
  }

 private:
  Objects GOsToHide;
};
const engine::Registered<Trailer_UISidePanelHider> registered{"Trailer_UISidePanelHider"};

}  // namespace
}  // namespace N_game
