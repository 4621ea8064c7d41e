#pragma once

#include "app/ListEx.h"
#include "board/BoardActor.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"

// Who an event is about. Everyone may be missing.
namespace N_game {

using ActorRef = engine::Ref<BoardActor>;
using PegKinds = std::vector<const PegDefinition*>;

inline bool isHero(const ActorRef& actor) { return actor && actor->hero(); }
inline bool isPeg(const ActorRef& actor) { return actor && actor->peg(); }
inline bool isMonster(const ActorRef& actor) { return isPeg(actor) && actor->peg()->isMonster(); }
inline bool isOf(const PegKinds& kinds, const ActorRef& actor) {
  return isPeg(actor) && N_extensions::ListEx::Contains(kinds, actor->peg()->definition());
}

}  // namespace N_game
