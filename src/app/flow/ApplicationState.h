#pragma once

#include "app/StateMachine.h"
#include "app/events/ApplicationEvent.h"
#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"

namespace N_game {

// A state of the application's tree. Its events are those of E_ApplicationEvent.
class ApplicationState : public State {
 protected:
  virtual bool onApplicationEvent(E_ApplicationEvent, const EventArgs&) { return false; }

  static void fire(E_GameEvent event, const EventArgs& args = {});
  static void fire(E_UIEvent event, const EventArgs& args = {});
  static float frameTime();

  // For a scene that can't be loaded: goes back to the title, which tells the player so.
  void giveUp(E_GameEvent reason);

 private:
  bool onEvent(const StateMachineEvent& event, const EventArgs& args) final {
    return onApplicationEvent(static_cast<E_ApplicationEvent>(event.type()), args);
  }
};

}  // namespace N_game
