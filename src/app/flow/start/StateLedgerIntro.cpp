#include "app/flow/start/StateLedgerIntro.h"

#include "app/flow/start/StateCharacterSelect.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"

namespace N_game {

void StateLedgerIntro::onEnter(const EventArgs&) {
  fire(E_GameEvent::EGE_DialogSequenceStartRequested,
       DialogSequenceStartRequestedData{
           .dialogSequence = DialogSequenceDatabase::getDialogSequenceById("HOST_INTRO")});
}

bool StateLedgerIntro::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  if (event != E_ApplicationEvent::EAE_DialogComplete) return false;
  stateMachine().goToState<StateCharacterSelect>();
  return true;
}

}  // namespace N_game
