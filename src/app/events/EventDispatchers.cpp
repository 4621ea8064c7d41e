#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"

namespace N_game {

static const engine::Registered<GameEventDispatcher> registeredGame{"GameEventDispatcher"};
static const engine::Registered<UIEventDispatcher> registeredUI{"UIEventDispatcher"};

}  // namespace N_game
