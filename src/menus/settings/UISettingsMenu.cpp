#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/WidgetSelection.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/settings/UISettingsEntry.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"

namespace N_game {
namespace {

struct UISettingsSubMenu {
  static void describe(engine::Describe<UISettingsSubMenu>& type) {
    type.required("tab", &UISettingsSubMenu::tab)
        .required("parentGO", &UISettingsSubMenu::parentGO)
        .field("entries", &UISettingsSubMenu::entries);
  }

  engine::Ref<engine::SceneObject> tab;  // lit while its page is seen
  engine::Ref<engine::SceneObject> parentGO;
  std::vector<engine::Ref<UISettingsEntry>> entries;
};

// The player's settings, on pages with tabs. It opens over the title or over a pause, which both
// step aside for it.
class UISettingsMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UISettingsMenu>& type) {
    using Self = UISettingsMenu;
    type.base<engine::Component>()
        .required("panel", &Self::_panel)
        .required("selection", &Self::_selection)
        .required("shade", &Self::_shade)
        .required("tabKeys", &Self::_tabKeys)
        .field("soundSampleClip", &Self::_soundSampleClip)
        .required("settingsSubMenus", &Self::_settingsSubMenus)
        .field("firstEntryY", &Self::_firstEntryY)
        .field("entryOffset", &Self::_entryOffset)
        .method("settingsButtonPressed", &Self::settingsButtonPressed)
        .method("activateSubMenu", &Self::activateSubMenu)
        .method("cycleSubMenu", &Self::cycleSubMenu)
        .method("closeMenu", &Self::closeMenu)
        .method("playSFXVolumeHelperSound", &Self::playSFXVolumeHelperSound)
        .method("quitToTitle", &Self::quitToTitle)
        .method("ResetProfileData", &Self::ResetProfileData);
  }

 protected:
  void onCreated() override {
    _panel->exitCompletedListeners().add(
        engine::Delegate<>::to<&UISettingsMenu::onPanelExitComplete>(this));
    _selection->setEnabled(false);
    _shade->setActive(false);
  }

  void onEnabled() override {
    Control::addActiveDeviceChangedListener(
        engine::Delegate<>::to<&UISettingsMenu::onActiveDeviceChanged>(this));
    onActiveDeviceChanged();
  }
  void onDisabled() override {
    Control::removeActiveDeviceChangedListener(
        engine::Delegate<>::to<&UISettingsMenu::onActiveDeviceChanged>(this));
  }

 private:
  void settingsButtonPressed() {
    if (!_panel->isFinishedAnimating()) return;
    if (_menuOpen) return closeMenu();
    const bool isBlocked = OpenMenus::isAny(Menu::Gear | Menu::Map | Menu::Talk);
    if (!isBlocked || OpenMenus::isAny(Menu::Pause)) openMenu();
  }

  void openMenu() {
    _menuOpen = true;
    _openedFromTitleScreen = Profile::singleton()->heroType() == E_Hero::EH_INVALID;
    _panel->enter();
    _shade->setActive(true);
    _selection->setEnabled(true);
    _indexOfCurrentSubMenu = -1;
    activateSubMenu(0);
    Control::pushActionSet("Settings");
    UIEventDispatcher::fireEvent(E_UIEvent::SettingsMenuOpen);
  }

  void closeMenu() {
    if (!_menuOpen || !_panel->isFinishedAnimating()) return;
    _menuOpen = false;
    _panel->exit();
    _shade->setActive(false);
    _selection->setEnabled(false);
    Control::removeActionSet("Settings");
    UIEventDispatcher::fireEvent(E_UIEvent::SettingsMenuCloseRequested);
  }

  void onPanelExitComplete() {
    _openedFromTitleScreen = false;
    UIEventDispatcher::fireEvent(E_UIEvent::SettingsMenuClosed);
  }

  // Content may offer these two in the settings, too, but has to ask the player first. So far, the
  // pause menu leaves a run, and the title's save slots delete a profile.
  void quitToTitle() {
    if (!_openedFromTitleScreen) ApplicationStateMachine::DEMO_triggerDemoRestart();
  }
  void ResetProfileData() {
    DuskbannerStorage::eraseSaveGame(Profile::singleton()->getProfileSlot());
    Profile::resetSingleton();
    ApplicationStateMachine::loginToAnalytics();
  }

  void cycleSubMenu(int direction) { activateSubMenu(_indexOfCurrentSubMenu + direction); }

  void activateSubMenu(int index) {
    const int count = static_cast<int>(_settingsSubMenus.size());
    if (!_menuOpen || count == 0) return;
    index = (index + count) % count;
    if (index == _indexOfCurrentSubMenu) return;
    _indexOfCurrentSubMenu = index;
    for (int i = 0; i < count; ++i) {
      _settingsSubMenus[i].tab->setActive(i == index);
      _settingsSubMenus[i].parentGO->setActive(i == index);
    }
    showEntries(_settingsSubMenus[index]);
  }

  void showEntries(UISettingsSubMenu& page) {
    std::erase_if(page.entries, [](const auto& entry) {
      if (entry->ShouldIgnore()) entry->object().setActive(false);
      return entry->ShouldIgnore();
    });
    float y = _firstEntryY;
    for (const auto& entry : page.entries) {
      entry->object().setPosition({entry->object().position().x, y, 0});
      entry->init();
      y -= _entryOffset;
    }
    const bool hasFirst = !Control::isPointing() && !page.entries.empty();
    _selection->select(hasFirst ? page.entries.front()->object().get<engine::Widget>() : nullptr);
  }

  void playSFXVolumeHelperSound() {
    if (_soundSampleClip) AudioMan::singleton()->playSFXHeroVoice(_soundSampleClip, 1, 1, 1);
  }

  void onActiveDeviceChanged() {
    _tabKeys->setActive(Control::getLastActiveDevice() != E_Device::Touch);
  }

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::WidgetSelection> _selection;  // of the pages' rows
  engine::Ref<engine::SceneObject> _shade;          // keeps the pointer from all behind the menu
  engine::Ref<engine::SceneObject> _tabKeys;        // what turns the pages, where there are keys
  const engine::SoundClip* _soundSampleClip = nullptr;
  std::vector<UISettingsSubMenu> _settingsSubMenus;
  float _firstEntryY = 0;
  float _entryOffset = 9;

  // Running
  bool _menuOpen = false;
  bool _openedFromTitleScreen = false;
  int _indexOfCurrentSubMenu = -1;
};
const engine::Registered<UISettingsMenu> registered{"UISettingsMenu"};

}  // namespace
}  // namespace N_game
