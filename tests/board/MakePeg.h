#pragma once

#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"

// Makes a peg of an object, as filling a board does, but without its events.
inline N_game::PegState& makePeg(engine::SceneObject& object, int index,
                                 const N_game::PegDefinition& definition) {
  auto& actor = object.add<N_game::BoardActor>();
  auto& peg = object.add<N_game::PegState>();
  actor.setPeg(&peg);
  peg.init(index, definition, 0);
  N_game::ObjectMan::registerPeg(index, peg);
  return peg;
}
