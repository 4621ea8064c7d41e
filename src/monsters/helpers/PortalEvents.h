#pragma once

#include "board/BoardActor.h"

namespace N_game {

struct PortalDemonRemovedData {
  engine::Ref<BoardActor> owner;
  bool wasOwned = false;  // its owner may be gone by now

  bool isOf(const BoardActor* actor) const { return !wasOwned || owner == actor; }
};

}  // namespace N_game
