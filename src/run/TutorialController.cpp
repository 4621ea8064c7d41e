#include "run/TutorialController.h"

#include "app/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"

namespace N_game {
namespace {

const engine::Registered<TutorialController> registered{"TutorialController"};

}  // namespace

void TutorialController::onStart() {
  GameEventDispatcher::listen({{E_GameEvent::EGE_TutorialRequested,
                                EventHandler::to<&TutorialController::onRequested>(this)}});
}

void TutorialController::onDestroyed() {
  GameEventDispatcher::unlisten({{E_GameEvent::EGE_TutorialRequested,
                                  EventHandler::to<&TutorialController::onRequested>(this)}});
}

void TutorialController::onRequested() {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TutorialNotFound);
}

}  // namespace N_game
