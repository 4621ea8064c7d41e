#pragma once

#include "app/events/E_UIEvent.h"
#include "app/events/EventDispatcher.h"

namespace N_game {

// The bus that screens, panels and the application's states talk over.
class UIEventDispatcher final : public EventDispatcher<E_UIEvent> {};

}  // namespace N_game
