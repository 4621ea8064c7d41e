#include "run/TutorialController.h"

#include "app/flow/ApplicationStateMachine.h"

namespace N_game {
namespace {

const engine::Registered<TutorialController> registered{"TutorialController"};

}  // namespace

void TutorialController::onStart() {
  _events.join<&TutorialController::onRequested>(E_GameEvent::EGE_TutorialRequested, this);
}

void TutorialController::onRequested() {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TutorialNotFound);
}

}  // namespace N_game
