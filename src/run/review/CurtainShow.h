#pragma once

#include "app/events/E_ApplicationEvent.h"
#include "app/events/Subscriptions.h"
#include "menus/front/UIListMenu.h"

namespace N_game {

// What a scene of its own shows between two closings of the curtain: the curtain opens, the player
// looks and goes on, the curtain closes, and the application hears that it is over.
class CurtainShow : public engine::Component {
 public:
  static void describe(engine::Describe<CurtainShow>&);

  void wrapItUp();

 protected:
  CurtainShow(E_UIEvent start, E_ApplicationEvent end) : _start(start), _end(end) {}

  virtual void prepare(const EventArgs&) {}  // behind the closed curtain

  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onStartRequested(const EventArgs& args);
  void onCurtainsOpen() { _menu->openMenu(); }
  void onCurtainsClosed();

  engine::Ref<UIListMenu> _menu;  // one of its choices calls wrapItUp
  E_UIEvent _start;
  E_ApplicationEvent _end;
  bool _isOver = false;
  Subscriptions _events;
};

}  // namespace N_game
