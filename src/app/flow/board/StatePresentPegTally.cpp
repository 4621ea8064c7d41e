#include "app/flow/board/StatePresentPegTally.h"

#include <utility>

#include "presentation/shows/GamePresentationCoordinator.h"
#include "run/profile/Profile.h"

namespace N_game {

void StatePresentPegTally::start() {
  _tallyRequested = false;
  _isFirstFrame = true;
  fire(E_GameEvent::EGE_RoundEnding_BuffApplicationCompleted);
}

// Whoever gives up as the shot ends counts as defeated only when this frame is over; a tally
// without them would leave them in the way of the next shot.
void StatePresentPegTally::update() {
  if (std::exchange(_isFirstFrame, false)) return;
  const auto* presentations = GamePresentationCoordinator::singleton();
  if (_tallyRequested || (presentations && presentations->isPresenting())) return;
  _tallyRequested = true;
  fire(E_GameEvent::EGE_PegTallyRequested, Profile::singleton()->suppressPegTally());
}

}  // namespace N_game
