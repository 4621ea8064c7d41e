#include "app/GameEventDispatcher.h"
#include "app/UIEventDispatcher.h"

namespace N_game {

static const engine::Registered<GameEventDispatcher> registeredGame{"GameEventDispatcher"};
static const engine::Registered<UIEventDispatcher> registeredUI{"UIEventDispatcher"};

}  // namespace N_game
