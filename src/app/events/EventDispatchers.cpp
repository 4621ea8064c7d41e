#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"

namespace N_game {

static const engine::Registered<GameEventDispatcher> registered{"GameEventDispatcher"};
static const engine::Registered<UIEventDispatcher> registered{"UIEventDispatcher"};

}  // namespace N_game
