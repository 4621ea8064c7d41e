#include "presentation/shows/PegTallyPresentation.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

const engine::Registered<PegTallyPresentation> registered{"PegTallyPresentation"};

}  // namespace

void PegTallyPresentation::describe(engine::Describe<PegTallyPresentation>& type) {
  type.base<engine::Component>().field("delayAfterFinishingTally",
                                       &PegTallyPresentation::_delayAfterFinishingTally);
}

void PegTallyPresentation::onStart() {
  _events.join<&PegTallyPresentation::onRequested>(E_GameEvent::EGE_PegTallyRequested, this);
}

void PegTallyPresentation::onRequested(const EventArgs& args) {
  const bool* isSuppressed = args.find<bool>();
  if (!isSuppressed || !*isSuppressed) clearDefeatedPegs();
  start(present());
}

void PegTallyPresentation::clearDefeatedPegs() {
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->health() > 0) continue;
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_PegRemoved,
        PegRemovedData{.pegIndex = peg->index(), .position = peg->object().worldPosition()});
  }
}

// In the board's time: while the player looks at a menu, nothing goes on.
engine::Routine PegTallyPresentation::present() {
  float time = 0;
  while (time < _delayAfterFinishingTally) {
    co_await engine::nextFrame();
    time += SimulationTime::getDeltaSimulationTime(engine::services().clock.frameTime());
  }
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameScorePresentationCompleted);
}

}  // namespace N_game
