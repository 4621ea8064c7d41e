#include "run/dialogs/TutorialController.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<TutorialController> registered{"TutorialController"};

}  // namespace

void TutorialController::onStart() {
  _events.join<&TutorialController::onRequested>(E_GameEvent::EGE_TutorialRequested, this);
  _events.join<&TutorialController::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
}

void TutorialController::onRequested() {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TutorialNotFound);
}

// On the practice board one plays for as long as one likes. Who beats it is ready for the show.
void TutorialController::onPegDefeated() {
  if (!Profile::singleton()->suppressFinale() || !ObjectMan::hasDefeatedRequiredEnemies()) return;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogEntryEvent,
                                 DialogEntryEventData{.eventID = "RemoveSkillOnlyEnemy"});
}

}  // namespace N_game
