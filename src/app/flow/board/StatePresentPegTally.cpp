#include "app/flow/board/StatePresentPegTally.h"

#include "presentation/shows/GamePresentationCoordinator.h"
#include "run/profile/Profile.h"

namespace N_game {

void StatePresentPegTally::start() {
  _tallyRequested = false;
  fire(E_GameEvent::EGE_RoundEnding_BuffApplicationCompleted);
}

void StatePresentPegTally::update() {
  const auto* presentations = GamePresentationCoordinator::singleton();
  if (_tallyRequested || (presentations && presentations->isPresenting())) return;
  _tallyRequested = true;
  fire(E_GameEvent::EGE_PegTallyRequested, Profile::singleton()->suppressPegTally());
}

}  // namespace N_game
