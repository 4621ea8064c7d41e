#include "app/events/PausingMenus.h"

#include "app/events/E_UIEvent.h"

namespace N_game {

void PausingMenus::watch() {
  using Event = E_UIEvent;
  _events.leave();
  _count = 0;
  for (const Event opened :
       {Event::MapMenuOpened, Event::PauseMenuOpened, Event::EquipmentMenuOpened}) {
    _events.join<&PausingMenus::onOpened>(opened, this);
  }
  for (const Event closed :
       {Event::MapMenuClosed, Event::PauseMenuClosed, Event::EquipmentMenuClosed}) {
    _events.join<&PausingMenus::onClosed>(closed, this);
  }
}

}  // namespace N_game
