/*
 * Holds two components that meet through events. The desk puts a panel or a leaderboard under its
 * own object when a UI event asks for it. The panel filters the name while it is typed, lets the
 * visitor confirm once both fields look plausible, sends the result as an application event and
 * destroys itself. The desk keeps hold of the leaderboard it brought, since it has to remove it
 * and report that it was seen.
 */
#include <algorithm>

#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "engine/ui/WidgetSelection.h"
#include "run/profile/E_RunType.h"
#include "run/profile/Profile.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {
namespace {

// At a show, asks for a name and an address for the records.
class UIPlayerInfoPanel final : public engine::Component {
 public:
  static void describe(engine::Describe<UIPlayerInfoPanel>& type) {
    using Self = UIPlayerInfoPanel;
    type.base<Component>()
        .required("handleInput", &Self::_handleInput)
        .required("emailInput", &Self::_emailInput)
        .required("confirm", &Self::_confirm)
        .required("selection", &Self::_selection)
        .method("onHandleInputChanged", &Self::onHandleInputChanged)
        .method("onHandleInputComplete", &Self::onHandleInputComplete)
        .method("onEmailInputChanged", &Self::enableButton)
        .method("onConfirm", &Self::onConfirm)
        .method("onNoThanks", &Self::onNoThanks);
  }

 protected:
  void onStart() override {
    enableButton();
    setFocus(*_handleInput);
  }

  void onFrame(float) override {
    const engine::InputSource& hands = engine::services().input;
    // Tab does nothing while no widget is selected, as there is no place to go on from.
    if (_selection->selected() && hands.wasPressed(engine::Key::Tab)) {
      const bool isBack =
          hands.isHeld(engine::Key::LeftShift) || hands.isHeld(engine::Key::RightShift);
      goTo(isBack ? engine::Direction::Up : engine::Direction::Down);
    }
    const bool isOnButton =
        dynamic_cast<engine::Button*>(_selection->selected());  // a button hears Enter by itself
    // Enter confirms from a text field. On a button it has to be left alone, or Enter on the
    // refusing button would confirm as well, and on the confirming one it would do so twice.
    if (!isOnButton && isPotentiallyGood() && hands.wasPressed(engine::Key::Enter)) onConfirm();
  }

 private:
  void goTo(engine::Direction direction) {
    // Tab in the name field ends the editing and moves no selection, with Shift or without. The
    // move to the address is left to onHandleInputComplete.
    if (_handleInput->isEditing()) return _handleInput->deactivate();  // the address comes next
    _emailInput->deactivate();
    _selection->next(direction);
    // The next widget may be a button, which needs no activation.
    if (auto* field = dynamic_cast<engine::TextField*>(_selection->selected())) field->activate();
  }

  void setFocus(engine::TextField& field) {
    _selection->select(&field);
    field.activate();
  }

  // What a name on the board may consist of.
  static bool validateHandleInput(char letter) {
    // In ASCII the span from '0' to 'Z' also takes in : ; < = > ? and @, so these pass. A hyphen
    // doesn't, nor do the bytes of letters beyond ASCII.
    return (letter >= '0' && letter <= 'Z') || (letter >= 'a' && letter <= 'z') ||
           std::string_view(" !#$%&*._").find(letter) != std::string_view::npos;
  }

  void onHandleInputChanged() {
    std::string handle = _handleInput->text();
    // Sets the text only if something was removed. Should that count as a change again, the second
    // pass finds nothing to remove and stops there.
    if (std::erase_if(handle, [](char letter) { return !validateHandleInput(letter); })) {
      _handleInput->setText(handle);
    }
    enableButton();
  }

  void onHandleInputComplete() {
    // An address field that is already being edited keeps its state and isn't selected anew.
    if (!_emailInput->isEditing()) setFocus(*_emailInput);
  }

  bool isPotentiallyGood() const {
    const std::string& email = _emailInput->text();
    const std::size_t at = email.find('@');
    const std::size_t dot = email.rfind('.');
    const bool hasBoth = at != std::string::npos && dot != std::string::npos;
    return hasBoth && at < dot && dot + 1 < email.size() && !_handleInput->text().empty();
  }

  void enableButton() { _confirm->setInteractable(isPotentiallyGood()); }

  void onConfirm() {
    PlayerInfoSnapshot info;
    info.handle = _handleInput->text();
    info.email = _emailInput->text();
    // Hero and score come from the profile at the moment of confirming, so the profile must still
    // hold the finished run.
    info.heroType = Profile::singleton()->heroType();
    info.score = Profile::singleton()->loot();
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_DEMO_PlayerInfoConfirmed, info);
    // Comes last, as the fields belong to the object that goes away.
    object().destroy();
  }

  void onNoThanks() {
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_DEMO_PlayerInfoOptedOut);
    object().destroy();
  }

  // Authored
  engine::Ref<engine::TextField> _handleInput;
  engine::Ref<engine::TextField> _emailInput;
  engine::Ref<engine::Button> _confirm;
  engine::Ref<engine::WidgetSelection> _selection;
};
const engine::Registered<UIPlayerInfoPanel> registered{"UIPlayerInfoPanel"};

// Brings a fresh panel for every visitor, and then the records of the show.
class PlayerInfoDesk final : public engine::Component {
 public:
  static void describe(engine::Describe<PlayerInfoDesk>& type) {
    type.base<Component>()
        .required("panel", &PlayerInfoDesk::_panel)
        .required("leaderboard", &PlayerInfoDesk::_leaderboard);
  }

 protected:
  void onStart() override {
    using Self = PlayerInfoDesk;
    _events.join<&Self::bringPanel>(E_UIEvent::DEMO_PlayerInfoPanelRequested, this);
    _events.join<&Self::bringLeaderboard>(E_UIEvent::DEMO_LeaderboardRequested, this);
    _events.join<&Self::onLeaderboardClosed>(E_UIEvent::CloseTitleLeaderboardRequested, this);
  }

 private:
  void bringPanel() { engine::current().instantiate(*_panel, &object()); }

  void bringLeaderboard() {
    // The board is created before the event goes out, so that it exists when the request for its
    // rows is made.
    _records = &engine::current().instantiate(*_leaderboard, &object());
    UIEventDispatcher::fireEvent(E_UIEvent::TitleLeaderboardRequested, E_RunType::Normal);
  }
  void onLeaderboardClosed() {
    // The closing event may come when this desk has no board up. Then there is nothing to remove,
    // and nobody is told that records were seen.
    if (!_records) return;
    _records->destroy();
    _records = nullptr;
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_DEMO_LeaderboardSeen);
  }

  const engine::Template* _panel = nullptr;
  const engine::Template* _leaderboard = nullptr;
  engine::Ref<engine::SceneObject> _records;  // in sight
  Subscriptions _events;
};
const engine::Registered<PlayerInfoDesk> registered{"PlayerInfoDesk"};

}  // namespace
}  // namespace N_game
