#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/animation/AnimatedPanel.h"
#include "engine/text/TextRenderer.h"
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
        .method("confirmPressed", &Self::confirmPressed)
        .method("exitComplete", &Self::exitComplete);
  }

  void confirmPressed() {
    const std::vector<E_Relic>& relics = Profile::singleton()->getRelicsMasteredThisRun();
    if (!_isOpen) return;
    if (++_index < relics.size()) return updateText(relics[_index]);
    _isOpen = false;
    Profile::singleton()->clearRelicsMasteredThisRun();
    _panel->exit();
  }
  void exitComplete() { Control::removeActionSet("PopupMenu"); }

 protected:
  void onEnabled() override {
    _events.join<&UIRelicMasteredPopup::onDialogEntryEvent>(E_GameEvent::EGE_DialogEntryEvent,
                                                            this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onDialogEntryEvent(const DialogEntryEventData& event) {
    const std::vector<E_Relic>& relics = Profile::singleton()->getRelicsMasteredThisRun();
    if (event.eventID != "RunReviewRelicMasteredPopupTime" || relics.empty() || _isOpen) return;
    Control::pushActionSet("PopupMenu");
    _isOpen = true;
    _index = 0;
    updateText(relics.front());
    _panel->enter();
  }

  void updateText(E_Relic relic) {
    const RelicDefinition& definition = *GameParams::getRelicDefinition(relic);
    const std::string name = definition.iconString + " " + definition.playerFacingName();
    _textMesh->setText(
        StringProcessor::fill(DKStringTable::getEntry(E_StringTable::Scene, _bodyStringID), name));
  }

  // Authored
  engine::Ref<engine::TextRenderer> _textMesh;
  TextId _bodyStringID;
  engine::Ref<UIAnimatedPanel> _panel;

  // Running
  bool _isOpen = false;
  std::size_t _index = 0;
  Subscriptions _events;
};
const engine::Registered<UIRelicMasteredPopup> registeredPopup{"UIRelicMasteredPopup"};

}  // namespace
}  // namespace N_game
