#pragma once

#include "app/events/E_GameEvent.h"
#include "app/events/EventDispatcher.h"

namespace N_game {

// The bus that the game's rooms talk over.
class GameEventDispatcher final : public EventDispatcher<E_GameEvent> {};

}  // namespace N_game
