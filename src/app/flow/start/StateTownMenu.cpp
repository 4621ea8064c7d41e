#include "app/flow/start/StateTownMenu.h"

#include "app/flow/run/StateMap.h"
#include "board/ObjectMan.h"
#include "heroes/HeroBase.h"
#include "menus/front/Transition.h"

namespace N_game {

void StateTownMenu::onEnter(const EventArgs&) {
  if (HeroBase* hero = ObjectMan::getHeroBase()) hero->waitOffstage();  // or it goes with the board
  loadScene(C_TOWN_MENU_SCENE);
}

void StateTownMenu::onSceneLoaded() {
  fire(E_UIEvent::TownMenuEnterRequested);
  Transition::singleton()->exit();
}

bool StateTownMenu::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  if (event != E_ApplicationEvent::EAE_TownMenuLaunchTriggered) return false;
  fire(E_UIEvent::TownMenuExitRequested);
  Transition::singleton()->enter(false);
  stateMachine().goToState<StateMap>();
  return true;
}

}  // namespace N_game
