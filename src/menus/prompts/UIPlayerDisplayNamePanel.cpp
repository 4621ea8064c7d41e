#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/text/Letters.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"

namespace N_game {
namespace {

constexpr int shortestName = 3;  // as the name is stored: some letters count twice
constexpr auto typingActionSet = "LaunchOnly";

int lengthOf(const std::string& name) {
  int length = 0;
  for (char32_t letter : engine::readUtf8(name)) length += letter > 0xFFFF ? 2 : 1;
  return length;
}

// Shows the player's name, and takes another one. While it is typed, its keys mean nothing else.
class UIPlayerDisplayNamePanel final : public engine::Component {
 public:
  using Self = UIPlayerDisplayNamePanel;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("nameInput", &Self::_nameInput)
        .required("button", &Self::_button)
        .required("buttonLabel", &Self::_buttonLabel)
        .required("errorLabel", &Self::_errorLabel)
        .field("startInEditingMode", &Self::_startInEditingMode)
        .method("onButtonClicked", &Self::onButtonClicked);
  }

 protected:
  void onStart() override {
    _events.join<&Self::show>(E_UIEvent::SaveSlotMenuOpened, this);
    _events.join<&Self::show>(E_UIEvent::SaveSlotMenuClosed, this);
    show();
    if (_startInEditingMode) onButtonClicked();
  }
  void onDisabled() override { stopEditing(); }

  // Leaving the line, by a key or a press elsewhere, confirms the name. One that is too short is
  // given up by Escape, or by leaving the line once more.
  void onFrame(float) override {
    const bool isGivenUp = _isEditing && isTooShort() && !_startInEditingMode &&
                           engine::services().input.wasPressed(engine::Key::Escape);
    if (isGivenUp) return show();
    const bool isPadDone = Control::getLastActiveDevice() == E_Device::Controller &&
                           Control::getActionStarted("Launch");
    if (isPadDone) _nameInput->deactivate();
    if (!_isEditing || _nameInput->isEditing() || _button->isHeld()) return;
    const bool knowsWhy = _errorLabel->object().isActive() && !_startInEditingMode;
    if (isTooShort() && knowsWhy) return show();
    onButtonClicked();
  }

 private:
  void show() {
    stopEditing();
    const Profile& profile = *Profile::singleton();
    _nameInput->setText(profile.isPlayerNamed() ? profile.playerDisplayName()
                                                : sceneText("s_title_profile_playername_default"));
    setLabel("s_name_change");
    showError("");
  }

  void setLabel(const std::string& id) { _buttonLabel->setText(sceneText(id)); }
  void showError(const std::string& text) {
    _errorLabel->setText(text);
    _errorLabel->object().setActive(!text.empty());
  }

  bool isTooShort() const { return lengthOf(_nameInput->text()) < shortestName; }

  void onButtonClicked() {
    if (!_isEditing) return startEditing();
    if (isTooShort()) {
      showError(sceneText("s_name_too_short"));
      return _nameInput->activate();
    }
    stopEditing();
    setLabel(_startInEditingMode ? "s_name_done" : "s_name_change");
    _button->setInteractable(!_startInEditingMode);
    showError("");
    take(_nameInput->text());
  }

  void take(const std::string& name) {
    Profile& profile = *Profile::singleton();
    profile.updatePlayerDisplayName(name, name);
    // Otherwise the name is saved later: with the next round of a run that is under way, or when a
    // profile that was just deleted is chosen again.
    const int slot = profile.getProfileSlot();
    if (!profile.hasActiveRun() && DuskbannerStorage::hasSaveGame(slot)) {
      DuskbannerStorage::saveGame(slot);
    }
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ProfileDisplayNameConfirmed);
  }

  void startEditing() {
    _isEditing = true;
    Control::pushActionSet(typingActionSet);
    setLabel("s_name_confirm");
    _nameInput->setInteractable(true);
    _nameInput->activate();
    _nameInput->selectAll();
  }

  void stopEditing() {
    if (std::exchange(_isEditing, false)) Control::removeActionSet(typingActionSet);
    _nameInput->deactivate();
    _nameInput->setInteractable(false);
  }

  // Authored
  engine::Ref<engine::TextField> _nameInput;
  engine::Ref<engine::Button> _button;
  engine::Ref<engine::TextRenderer> _buttonLabel;
  engine::Ref<engine::TextRenderer> _errorLabel;
  bool _startInEditingMode = false;

  // Running
  bool _isEditing = false;
  Subscriptions _events;
};
const engine::Registered<UIPlayerDisplayNamePanel> registered{"UIPlayerDisplayNamePanel"};

}  // namespace
}  // namespace N_game
