// Questions and warnings that the platform gives rise to. Each is a message that waits for its
// event.
#include <optional>

#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "menus/front/UIListMenu.h"
#include "run/profile/Profile.h"
#include "save/Meta.h"

namespace N_game {
namespace {

// Shows itself once for each time that a profile is loaded.
class PlatformPrompt : public engine::Component {
 public:
  static void describe(engine::Describe<PlatformPrompt>& type) {
    type.base<engine::Component>().required("menu", &PlatformPrompt::_menu);
  }

 protected:
  void tellOnce() {
    if (std::exchange(_toldProfile, Profile::singleton()) != Profile::singleton())
      _menu->openMenu();
  }

  engine::Ref<UIListMenu> _menu;
  Subscriptions _events;

 private:
  engine::Ref<Profile> _toldProfile;
};

// The saves were written by a later version of the game.
class UIAppleSaveMismatchErrorPrompt final : public PlatformPrompt {
 public:
  static void describe(engine::Describe<UIAppleSaveMismatchErrorPrompt>& type) {
    type.base<PlatformPrompt>();
  }

 protected:
  void onStart() override {
    _events.join<&UIAppleSaveMismatchErrorPrompt::tryDisplay>(E_UIEvent::SaveConflictPromptSkipped,
                                                              this);
  }

 private:
  void tryDisplay() {
    if (Profile::singleton()->unsupportedSaveVersionDetected()) tellOnce();
  }
};
const engine::Registered<UIAppleSaveMismatchErrorPrompt> registered{
    "UIAppleSaveMismatchErrorPrompt"};

// Without the internet nothing reaches the cloud.
class UIAppleTVOfflineSaveWarning final : public PlatformPrompt {
 public:
  using Self = UIAppleTVOfflineSaveWarning;
  static void describe(engine::Describe<Self>& type) { type.base<PlatformPrompt>(); }

 protected:
  void onStart() override {
    _events.join<&Self::onAppleCloudSaveRetrieveAttempted>(
        E_UIEvent::AppleCloudSaveRetrieveAttempted, this);
    _events.join<&Self::tryDisplay>(E_UIEvent::TitleScreenOpenComplete, this);
    _events.join<&Self::tryDisplay>(E_UIEvent::UpdateNotesClosed, this);
    _events.join<&Self::tryDisplayKnownOffline>(E_UIEvent::AppleCloudOfflinePromptRequested, this);
  }

 private:
  void onAppleCloudSaveRetrieveAttempted(const EventArgs& args) {
    const bool* isValid = args.find<bool>();
    if (!_cloudConnectionValid.value_or(false)) _cloudConnectionValid = isValid && *isValid;
  }
  void tryDisplayKnownOffline() {
    _cloudConnectionValid = false;
    tryDisplay();
  }
  void tryDisplay() {
    if (_cloudConnectionValid == false && Profile::singleton()->allUpdateNotesAlreadyViewed())
      tellOnce();
  }

  std::optional<bool> _cloudConnectionValid;  // none: not tried yet. One success is enough
};
const engine::Registered<UIAppleTVOfflineSaveWarning> registered{"UIAppleTVOfflineSaveWarning"};

// Says what notifications are for, before the platform asks whether they are allowed.
class UINotificationPermissionPrompt final : public engine::Component {
 public:
  using Self = UINotificationPermissionPrompt;
  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("menu", &Self::_menu);
  }

 protected:
  void onCreated() override {
    _menu->panel().enterCompletedListeners().add(
        engine::Delegate<>::to<&Self::onPanelEnterComplete>(this));
  }
  void onStart() override {
    _events.join<&Self::onNotificationPermPromptRequested>(
        E_UIEvent::AppleNotificationPromptRequested, this);
  }

 private:
  void onNotificationPermPromptRequested() { _menu->openMenu(); }
  void onPanelEnterComplete() {
    Meta::singleton()->setNotificationPermPromptAlreadyViewed(
        Profile::singleton()->getProfileSlot());
  }

  engine::Ref<UIListMenu> _menu;
  Subscriptions _events;
};
const engine::Registered<UINotificationPermissionPrompt> registered{
    "UINotificationPermissionPrompt"};

}  // namespace
}  // namespace N_game
