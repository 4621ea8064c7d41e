#include "run/dialogs/DialogSequencer.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<DialogSequencer> registered{"DialogSequencer"};

}  // namespace

void DialogFigure::describe(engine::Describe<DialogFigure>& type) {
  type.required("speaker", &DialogFigure::speaker)
      .required("figure", &DialogFigure::figure)
      .required("bubblePlace", &DialogFigure::bubblePlace);
}

void DialogSequencer::describe(engine::Describe<DialogSequencer>& type) {
  using Self = DialogSequencer;
  type.base<engine::Component>()
      .required("bubble", &Self::_bubble)
      .required("speaker", &Self::_speaker)
      .required("line", &Self::_line)
      .required("figures", &Self::_figures)
      .field("delayWithoutDialog", &Self::_delayWithoutDialog)
      .method("next", &Self::next);
}

void DialogSequencer::onCreated() {
  _events.join<&DialogSequencer::onDemoRestart>(E_GameEvent::EGE_DemoRestart, this);
  _events.join<&DialogSequencer::onRequested>(E_GameEvent::EGE_DialogSequenceStartRequested, this);
}

void DialogSequencer::onRequested(const DialogSequenceStartRequestedData& request) {
  if (_isBusy) return;
  _isBusy = true;
  _sequence = request.dialogSequence;
  _entry = 0;
  if (!_sequence || _sequence->entries.empty()) {
    _sequence = nullptr;
    callLater(_delayWithoutDialog, engine::Delegate<>::to<&DialogSequencer::complete>(this));
    return;
  }
  Control::pushActionSet("Dialog");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceStarted,
                                 DialogStartedData{_sequence});
  _bubble->setActive(true);
  showLine();
}

void DialogSequencer::showLine() {
  const DialogEntry& entry = _sequence->entries[_entry];
  showFigure(entry.speaker);
  _speaker->setText(DKStringTable::getEntry(E_StringTable::Dialog, entry.speaker));
  _line->setText(DKStringTable::getEntry(E_StringTable::Dialog, entry.textId));
  if (!entry.eventID.empty()) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogEntryEvent,
                                   DialogEntryEventData{entry.eventID});
  }
}

void DialogSequencer::showFigure(const std::string& speaker) {
  for (const DialogFigure& one : _figures) {
    const bool isSpeaking = one.speaker == speaker;
    one.figure->setActive(isSpeaking);
    if (isSpeaking) _bubble->setPosition(engine::Vec3(one.bubblePlace, 0));
  }
}

void DialogSequencer::next() {
  if (!_sequence) return;
  if (++_entry < _sequence->entries.size()) return showLine();
  putAway();
  finish();
}

// The state that waits for the dialog is left first, or it would go on to the gifts.
void DialogSequencer::onDemoRestart() {
  if (!_sequence) return;
  putAway();
  callLater(_delayWithoutDialog, engine::Delegate<>::to<&DialogSequencer::finish>(this));
}

void DialogSequencer::putAway() {
  Profile::singleton()->trackDialogSeen(*_sequence);
  _sequence = nullptr;
  _bubble->setActive(false);
  Control::popActionSet();
}

void DialogSequencer::finish() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceComplete);
  complete();
}

void DialogSequencer::complete() {
  _isBusy = false;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_DialogComplete);
}

}  // namespace N_game
