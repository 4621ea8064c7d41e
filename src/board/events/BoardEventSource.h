#pragma once

#include <array>
#include <span>

#include "app/events/E_GameEvent.h"
#include "app/events/EventArgs.h"
#include "board/events/E_BoardEvent.h"

namespace N_game {

class BoardEventContext;

// A game event that the actors of the board hear of.
struct BoardEventSource {
  // Writes what they are told. False: there is nothing to tell after all.
  using Tell = bool (*)(const EventArgs& args, BoardEventContext& context);

  E_GameEvent gameEvent;
  std::array<E_BoardEvent, 3> boardEvents;  // all with one context
  Tell tell = nullptr;

  static std::span<const BoardEventSource> all();
};

}  // namespace N_game
