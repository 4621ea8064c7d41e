#include "app/flow/ApplicationState.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/start/StateTitle.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"

namespace N_game {

void ApplicationState::fire(E_GameEvent event, const EventArgs& args) {
  GameEventDispatcher::fireEvent(event, args);
}

void ApplicationState::fire(E_UIEvent event, const EventArgs& args) {
  UIEventDispatcher::fireEvent(event, args);
}

float ApplicationState::frameTime() { return engine::services().clock.frameTime(); }

void ApplicationState::giveUp(E_GameEvent reason) {
  fire(reason);
  stateMachine().goToState<StateTitle>();
}

}  // namespace N_game
