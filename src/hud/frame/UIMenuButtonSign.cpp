#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Component.h"

namespace N_game {
namespace {

using Event = Subscriptions::Event;
using UI = E_UIEvent;

const Event newsOpened[] = {UI::UnlockPromptOpened};
const Event newsClosed[] = {UI::UnlockPromptClosed};

// Says which keys do what in a menu: it hangs there for as long as one is open. Players without
// keys see it only if it can be pressed.
template <class Events>
class MenuSign final : public engine::Component {
 public:
  static void describe(engine::Describe<MenuSign>& type) {
    type.template base<engine::Component>()
        .required("animator", &MenuSign::_animator)
        .field("key", &MenuSign::_key)
        .field("word", &MenuSign::_word);
  }

 protected:
  void onCreated() override {
    if (_word) _besideKey = _word->position();
  }
  void onEnabled() override {
    follow<&MenuSign::_isMenuOpen>(Events::opened, Events::closed);
    follow<&MenuSign::_isPageShown>(Events::pageShown, Events::pageLeft);
    follow<&MenuSign::_isNewsOpen>(newsOpened, newsClosed);
    Control::addActiveDeviceChangedListener(engine::Delegate<>::to<&MenuSign::show>(this));
  }
  void onDisabled() override {
    Control::removeActiveDeviceChangedListener(engine::Delegate<>::to<&MenuSign::show>(this));
    _events.leave();
  }

 private:
  template <bool MenuSign::* flag>
  void follow(std::span<const Event> on, std::span<const Event> off) {
    for (const Event event : on) _events.join<&MenuSign::set<flag, true>>(event, this);
    for (const Event event : off) _events.join<&MenuSign::set<flag, false>>(event, this);
  }
  template <bool MenuSign::* flag, bool value>
  void set() {
    this->*flag = value;
    show();
  }

  // Some menus tell more than once that they open or close.
  void show() {
    const bool hasKeys = Control::getLastActiveDevice() != E_Device::Touch;
    if (_key) _key->setActive(hasKeys);
    if (_word) _word->setPosition(hasKeys ? _besideKey : engine::Vec3(0));
    const bool isShown = (_isMenuOpen || _isPageShown) && !_isNewsOpen && (hasKeys || _key);
    if (std::exchange(_isShown, isShown) == isShown) return;
    _animator->play(isShown ? "menu-button-sign-enter" : "menu-button-sign-exit");
  }

  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::SceneObject> _key;   // on a sign that can be pressed
  engine::Ref<engine::SceneObject> _word;  // beside the key, or alone in the middle
  engine::Vec3 _besideKey{0};
  bool _isMenuOpen = false;
  bool _isPageShown = false;  // below the menu, which may close
  bool _isNewsOpen = false;   // these keys do nothing then
  bool _isShown = false;
  Subscriptions _events;
};

struct AllMenus {
  static inline const Event opened[] = {UI::MapMenuOpened,
                                        UI::SettingsMenuOpen,
                                        UI::EquipmentMenuOpened,
                                        UI::RelicMenuRequested,
                                        UI::TitleLeaderboardRequested,
                                        UI::SaveSlotMenuOpened,
                                        UI::CommunityMenuOpened,
                                        UI::ModifierMenuOpenRequested,
                                        UI::ModifierMenuOpened,
                                        UI::EncoreMenuBackButtonRequested};
  static inline const Event closed[] = {E_GameEvent::EGE_MapMenuCloseRequested,
                                        UI::SettingsMenuCloseRequested,
                                        UI::EquipmentMenuCloseRequested,
                                        UI::RelicMenuCloseRequested,
                                        UI::CloseTitleLeaderboardRequested,
                                        UI::SaveSlotMenuClosed,
                                        UI::CloseRunReviewLeaderboardRequested,
                                        UI::CommunityMenuClosed,
                                        UI::ModifierMenuClosed,
                                        UI::EncoreMenuCloseRequested,
                                        UI::TitleScreenFinished};
  static inline const std::vector<Event> pageShown{UI::RunTypeMenuOpenRequested,
                                                   UI::NewRunPromptCanceled};
  static inline const std::vector<Event> pageLeft{UI::RunTypeMenuClosed,
                                                  UI::NewRunPromptOpenedRequested};
};
const engine::Registered<MenuSign<AllMenus>> registered{"UIMenuButtonSign"};

struct CharacterSelect {
  static inline const Event opened[] = {UI::CharacterSelectMenuEnterRequested,
                                        UI::EquipmentMenuClosed};
  static inline const Event closed[] = {UI::CharacterSelectMenuExitRequested,
                                        UI::EquipmentMenuOpened};
  static inline const std::vector<Event> pageShown, pageLeft;
};
const engine::Registered<MenuSign<CharacterSelect>> registered{"UIMenuButtonSignCharSelectScreen"};

// The sign that says that the game isn't finished. Its scene brings it and takes it away.
class UIEarlyAccessSignHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEarlyAccessSignHelper>& type) {
    using Self = UIEarlyAccessSignHelper;
    type.base<engine::Component>()
        .required("animator", &Self::_animator)
        .method("playEnterAnim", &Self::playEnterAnim)
        .method("playExitAnim", &Self::playExitAnim);
  }

 private:
  void playEnterAnim() { _animator->play("sign-enter"); }
  void playExitAnim() { _animator->play("sign-exit"); }

  engine::Ref<engine::Animator> _animator;
};
const engine::Registered<UIEarlyAccessSignHelper> registered{"UIEarlyAccessSignHelper"};

}  // namespace
}  // namespace N_game
