#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "engine/ui/WidgetSelection.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/saves/SaveReconciliationRequestedData.h"
#include "menus/saves/UISaveReconciliationEntry.h"
#include "run/profile/Profile.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

constexpr auto slotsActionSet = "SaveSlotsMenu";

// When the save in the cloud is another than the one that is here, the player says which one to go
// on with, at the next calm moment.
class UISaveReconciliationPrompt final : public engine::Component {
 public:
  using Self = UISaveReconciliationPrompt;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("panel", &Self::_panel)
        .required("selection", &Self::_selection)
        .required("platformID", &Self::_platformID)
        .required("entries", &Self::_entries)
        .required("hideParent", &Self::_hideParent)
        .method("confirmEntry", &Self::confirmEntry)
        .check<&Self::check>();
  }

 protected:
  void onCreated() override {
    _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::openComplete>(this));
    _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::closeComplete>(this));
    _selection->setEnabled(false);
    _hideParent->setActive(false);
  }

  // The buses come when the application starts, before this.
  void onStart() override {
    _events.join<&Self::onSaveReconciliationPromptRequested>(
        E_UIEvent::SaveReconciliationPromptRequested, this);
    for (E_UIEvent calm :
         {E_UIEvent::TitleScreenOpenComplete, E_UIEvent::CharacterSelectMenuOpenComplete,
          E_UIEvent::UpdateNotesClosed})
      _events.join<&Self::onTryDisplay>(calm, this);
    _events.join<&Self::onTryDisplay>(E_GameEvent::EGE_RoundBeginning, this);
  }

 private:
  void check(const engine::Value& where) const {
    if (_entries.size() != 2) where.fail("there are two saves to choose from");
  }

  void onSaveReconciliationPromptRequested(const SaveReconciliationRequestedData& request) {
    _platformID->setPlain(true);
    _platformID->setText(request.platformUserName);
    _entries[0]->setSaveInfoText(request.entry1DeviceName, request.entry1LastPlayedTime,
                                 Profile::singleton()->getProgressionUnlocksDisplayString());
    _entries[1]->setSaveInfoText(request.entry2DeviceName, request.entry2LastPlayedTime,
                                 request.entry2RelicsUnlocked);
    _waitingToDislpay = true;
  }

  void onTryDisplay() {
    if (std::exchange(_reloadsLater, false) && canReload()) return reload();
    if (!Profile::singleton()->allUpdateNotesAlreadyViewed()) return;
    if (!_waitingToDislpay)
      return UIEventDispatcher::fireEvent(E_UIEvent::SaveConflictPromptSkipped);
    openPrompt();
  }

  void openPrompt() {
    if (_isOpen || !_panel->isFinishedAnimating()) return;
    _waitingToDislpay = false;
    _hideParent->setActive(true);
    _panel->enter();
    Control::pushActionSet(slotsActionSet);
    UIEventDispatcher::fireEvent(E_UIEvent::SaveReconciliationPromptOpened);
  }

  void openComplete() {
    _isOpen = true;
    _selection->setEnabled(true);
    if (!Control::isPointing())
      _selection->select(_entries.front()->object().get<engine::Widget>());
  }

  void confirmEntry(int index) {
    if (!_isOpen) return;
    ConsoleHelper::ResolveSaveConflict(index);
    _isOpen = false;
    _selection->setEnabled(false);
    _panel->exit();
    if (index == 0) return;
    _tookOther = canReload();
    _reloadsLater = !_tookOther;
    if (_tookOther) reload();
  }

  // The other save is loaded only on the title or in hero select. Until then a run goes on.
  static bool canReload() {
    const auto& states = ApplicationStateMachine::singleton()->states();
    return states.isStateTypeActive<StateTitle>() ||
           states.isStateTypeActive<StateCharacterSelect>();
  }
  static void reload() {
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ReloadForCloudSaveReconciliation);
  }

  // After a reload, the title chooses anew what the player can do: nothing is taken back here.
  void closeComplete() {
    _hideParent->setActive(false);
    if (!std::exchange(_tookOther, false)) Control::removeActionSet(slotsActionSet);
    UIEventDispatcher::fireEvent(E_UIEvent::SaveReconciliationPromptClosed);
  }

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::WidgetSelection> _selection;
  engine::Ref<engine::TextRenderer> _platformID;
  std::vector<engine::Ref<UISaveReconciliationEntry>> _entries;  // the one that is here, the other
  engine::Ref<engine::SceneObject> _hideParent;

  // Running
  bool _isOpen = false;
  bool _waitingToDislpay = false;  // until a calm moment
  bool _tookOther = false;
  bool _reloadsLater = false;  // the other one was taken in the middle of a run
  Subscriptions _events;
};
const engine::Registered<UISaveReconciliationPrompt> registered{"UISaveReconciliationPrompt"};

}  // namespace
}  // namespace N_game
