#pragma once

#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"

namespace N_game {

// Whether the hero loses health by this. Some effects leave out the spikes.
inline bool hurtsHero(const ActorHealthModifiedData& change, bool countsSpikes = true) {
  return change.delta < 0 && change.target && change.target->hero() &&
         (countsSpikes || change.reason != E_HealthModificationReason::Spikes);
}

}  // namespace N_game
