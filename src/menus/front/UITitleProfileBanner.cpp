#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Button.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/front/UITitleStage.h"
#include "run/profile/Profile.h"
#include "save/Meta.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

// Who plays, and how far they have come; beside the title's own menu only. It leads to the profile
// slots.
class UITitleProfileBanner final : public engine::Component {
 public:
  using Self = UITitleProfileBanner;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("panel", &Self::_panel)
        .required("name", &Self::_name)
        .required("score", &Self::_score)
        .required("profileUnlocks", &Self::_profileUnlocks)
        .required("scoreStringID", &Self::_scoreStringID)
        .required("button", &Self::_button)
        .required("key", &Self::_key);
  }

 protected:
  void onCreated() override { setActive(false); }

  void onEnabled() override {
    using UI = E_UIEvent;
    for (E_UIEvent covered : {UI::SettingsMenuOpen, UI::SaveSlotMenuOpened, UI::CommunityMenuOpened,
                              UI::RunTypeMenuOpenRequested}) {
      _events.join<&Self::deactivateProfileBanner>(covered, this);
    }
    for (E_UIEvent uncovered : {UI::SettingsMenuClosed, UI::SaveSlotMenuClosed,
                                UI::CommunityMenuClosed, UI::TitleButtonRequested}) {
      _events.join<&Self::activateProfileBanner>(uncovered, this);
    }
    _events.join<&Self::onTitleScreenOpenComplete>(UI::TitleScreenOpenComplete, this);
    _events.join<&Self::onProfileSlotChanged>(E_GameEvent::EGE_ProfileSlotChanged, this);
    _events.join<&Self::populateData>(E_GameEvent::EGE_SaveReconciledFromCloud, this);
    _events.join<&Self::populateData>(E_GameEvent::EGE_StringTablesLoaded, this);
    Control::addActiveDeviceChangedListener(engine::Delegate<>::to<&Self::populateData>(this));
  }
  void onDisabled() override {
    Control::removeActiveDeviceChangedListener(engine::Delegate<>::to<&Self::populateData>(this));
    _events.leave();
  }

  void onFrame(float) override {
    if (!_bannerActive) return;
    const Profile* profile = Profile::singleton();  // gone when the game begins anew
    if (!profile || UITitleStage::singleton()->isLeaving()) return deactivateProfileBanner();
    if (Control::getActionStarted("MenuButton3")) return _button->press();
    if (ConsoleHelper::PlatformSpecificProperties.ShouldShowAccountPickerButtonOnTitleScreen &&
        Control::getActionStarted("MenuButton2")) {
      ConsoleHelper::OnAccountPickerButtonPressed();
    }
    const std::string& name = profile->playerDisplayName();
    if (!name.empty() && !_previousDisplayName.empty() && name != _previousDisplayName) {
      populateData();
    }
  }

 private:
  void populateData() {
    const Profile& profile = *Profile::singleton();
    _previousDisplayName = profile.playerDisplayName();
    _name->setText(profile.isPlayerNamed() ? _previousDisplayName
                                           : sceneText("S_title_Profile_playername_default"));
    const auto score = Meta::singleton()->getTopScore(profile.getProfileSlot());
    _score->setText(StringProcessor::fill(sceneText(_scoreStringID),
                                          StringProcessor::grouped(static_cast<int>(score))));
    _profileUnlocks->setText(profile.getProgressionUnlocksDisplayString());
    _key->setActive(Control::getLastActiveDevice() != E_Device::Touch);
  }

  // What is shown belongs to the slot that was left.
  void activateProfileBanner() {
    if (_profileSlotChanged) return;
    _panel->enter();
    populateData();
  }
  void deactivateProfileBanner() {
    setActive(false);
    _panel->exit();
  }
  void onTitleScreenOpenComplete() { setActive(true); }
  void onProfileSlotChanged() { _profileSlotChanged = true; }

  void setActive(bool isActive) {
    _bannerActive = isActive;
    _button->setEnabled(isActive);
  }

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::TextRenderer> _name;  // comes from outside: shown as it stands
  engine::Ref<engine::TextRenderer> _score;
  engine::Ref<engine::TextRenderer> _profileUnlocks;
  TextId _scoreStringID;
  engine::Ref<engine::Button> _button;    // opens the profile slots
  engine::Ref<engine::SceneObject> _key;  // that does the same, for those who have no pointer

  // Running
  bool _bannerActive = false;
  bool _profileSlotChanged = false;
  std::string _previousDisplayName;
  Subscriptions _events;
};
const engine::Registered<UITitleProfileBanner> registered{"UITitleProfileBanner"};

}  // namespace
}  // namespace N_game
