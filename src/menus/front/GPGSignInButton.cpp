#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "menus/front/UITitleStage.h"
#include "services/platform/GPGHelper.h"

namespace N_game {
namespace {

// On the title, where there is a games service: leads to its leaderboards, or lets the player sign
// in first.
class GPGSignInButton final : public engine::Component {
 public:
  using Self = GPGSignInButton;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("button", &Self::_buttonGO)
        .method("press", &Self::press);
  }

 protected:
  void onEnabled() override {
    using UI = E_UIEvent;
    for (UI covered :
         {UI::SaveSlotMenuOpened, UI::RunTypeMenuOpenRequested, UI::PauseMenuClosed,
          UI::SettingsMenuOpen, UI::CommunityMenuOpened, UI::TitleLeaderboardRequested}) {
      _events.join<&Self::deactivate>(covered, this);
    }
    for (UI uncovered :
         {UI::TitleScreenOpenComplete, UI::SaveSlotMenuClosed, UI::PauseMenuOpened}) {
      _events.join<&Self::activate>(uncovered, this);
    }
    _events.join<&Self::show>(UI::GPGAuthenticationComplete, this);
    show();
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float) override {
    if (!_buttonGO->isActive()) return;
    if (UITitleStage::singleton()->isLeaving()) return deactivate();
    if (Control::getActionStarted("MenuButton2")) press();
  }

 private:
  void press() { GPGHelper::showLeaderboardUI(); }
  void activate() { setActive(true); }
  void deactivate() { setActive(false); }
  void setActive(bool isActive) {
    _active = isActive;
    show();
  }
  void show() {
    _buttonGO->setActive(_active && GamesService::service &&
                         GPGHelper::authenticationCheckComplete);
  }

  engine::Ref<engine::SceneObject> _buttonGO;
  bool _active = false;
  Subscriptions _events;
};
const engine::Registered<GPGSignInButton> registered{"GPGSignInButton"};

// Shows one thing to those who are signed in, and another to all others.
class GPGSignedInHider final : public engine::Component {
 public:
  using Self = GPGSignedInHider;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .field("showIfSignedIn", &Self::_showIfSignedIn)
        .field("showIfNotSignedIn", &Self::_showIfNotSignedIn);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::refresh>(E_UIEvent::GPGAuthenticationComplete, this);
    refresh();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refresh() {
    for (const auto& one : _showIfSignedIn) one->setActive(GPGHelper::isSignedIn);
    for (const auto& one : _showIfNotSignedIn) one->setActive(!GPGHelper::isSignedIn);
  }

  std::vector<engine::Ref<engine::SceneObject>> _showIfSignedIn;
  std::vector<engine::Ref<engine::SceneObject>> _showIfNotSignedIn;
  Subscriptions _events;
};
const engine::Registered<GPGSignedInHider> registered{"GPGSignedInHider"};

}  // namespace
}  // namespace N_game
