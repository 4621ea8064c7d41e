#include "presentation/PegTallyPresentation.h"

#include "app/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"

namespace N_game {
namespace {

const engine::Registered<PegTallyPresentation> registered{"PegTallyPresentation"};

}  // namespace

void PegTallyPresentation::describe(engine::Describe<PegTallyPresentation>& type) {
  type.base<engine::Component>().field("delayAfterFinishingTally",
                                       &PegTallyPresentation::_delayAfterFinishingTally);
}

void PegTallyPresentation::onStart() {
  GameEventDispatcher::listen({{E_GameEvent::EGE_PegTallyRequested,
                                EventHandler::to<&PegTallyPresentation::onRequested>(this)}});
}

void PegTallyPresentation::onDestroyed() {
  GameEventDispatcher::unlisten({{E_GameEvent::EGE_PegTallyRequested,
                                  EventHandler::to<&PegTallyPresentation::onRequested>(this)}});
}

void PegTallyPresentation::onRequested() {
  callLater(_delayAfterFinishingTally,
            engine::Delegate<>::to<&PegTallyPresentation::complete>(this));
}

void PegTallyPresentation::complete() {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameScorePresentationCompleted);
}

}  // namespace N_game
