#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/animation/AnimatedPanel.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Widget.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

// Tells of each relic that the run has mastered, one after the other.
class UIRelicMasteredPopup final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRelicMasteredPopup>& type) {
    using Self = UIRelicMasteredPopup;
    type.base<engine::Component>()
        .required("text", &Self::_textMesh)
        .required("bodyStringId", &Self::_bodyStringID)
        .required("panel", &Self::_panel)
        .required("shade", &Self::_shade)
        .required("confirmButton", &Self::_confirmButton)
        .field("onShown", &Self::_onShown)
        .method("confirmPressed", &Self::confirmPressed);
  }

  void confirmPressed() {
    const std::vector<E_Relic>& relics = Profile::singleton()->getRelicsMasteredThisRun();
    if (!_isOpen) return;
    if (++_index < relics.size()) return show(relics[_index]);
    _isOpen = false;
    Profile::singleton()->clearRelicsMasteredThisRun();
    _panel->exit();
  }

 protected:
  void onCreated() override {
    _panel->exitCompletedListeners().add(
        engine::Delegate<>::to<&UIRelicMasteredPopup::exitComplete>(this));
  }
  void onEnabled() override {
    _events.join<&UIRelicMasteredPopup::onDialogEntryEvent>(E_GameEvent::EGE_DialogEntryEvent,
                                                            this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float) override { _confirmButton->setSelected(_isOpen && !Control::isPointing()); }

 private:
  void onDialogEntryEvent(const DialogEntryEventData& event) {
    const std::vector<E_Relic>& relics = Profile::singleton()->getRelicsMasteredThisRun();
    if (event.eventID != "RunReviewRelicMasteredPopupTime" || relics.empty() || _isOpen) return;
    Control::pushActionSet("PopupMenu");
    _entry.open(Menu::News);  // the dialog waits for it
    UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptOpened);
    _isOpen = true;
    _index = 0;
    _shade->setActive(true);
    _panel->enter();
    show(relics.front());
  }

  void exitComplete() {
    _shade->setActive(false);
    Control::removeActionSet("PopupMenu");
    _entry.close();
    UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptClosed);
  }

  void show(E_Relic relic) {
    updateText(relic);
    _onShown();
  }

  void updateText(E_Relic relic) {
    const RelicDefinition& definition = *GameParams::getRelicDefinition(relic);
    const std::string name = definition.iconString + " " + definition.playerFacingName();
    _textMesh->setText(StringProcessor::fill(sceneText(_bodyStringID), name));
  }

  // Authored
  engine::Ref<engine::TextRenderer> _textMesh;
  TextId _bodyStringID;
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::SceneObject> _shade;  // keeps the pointer from all behind it
  engine::Ref<engine::Widget> _confirmButton;
  engine::Calls<> _onShown;  // for each relic

  // Running
  bool _isOpen = false;
  std::size_t _index = 0;
  OpenMenus::Entry _entry;
  Subscriptions _events;
};
const engine::Registered<UIRelicMasteredPopup> registered{"UIRelicMasteredPopup"};

}  // namespace
}  // namespace N_game
