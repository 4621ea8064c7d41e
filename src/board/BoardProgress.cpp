#include "board/BoardProgress.h"

#include "app/GameEventData.h"
#include "app/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
#include "heroes/HeroBase.h"

namespace N_game {
namespace {

const engine::Registered<BoardProgress> registered{"BoardProgress"};

void fire(E_ApplicationEvent event) { ApplicationStateMachine::fireEvent(event); }

}  // namespace

void BoardProgress::describe(engine::Describe<BoardProgress>& type) {
  type.base<engine::Component>()
      .method("launch", &BoardProgress::launch)
      .method("reachFloor", &BoardProgress::reachFloor)
      .method("defeatLastPeg", &BoardProgress::defeatLastPeg)
      .method("landOnFinalePlatform", &BoardProgress::landOnFinalePlatform)
      .method("loseAllHealth", &BoardProgress::loseAllHealth)
      .method("selectExit", &BoardProgress::selectExit);
}

void BoardProgress::launch() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
}

void BoardProgress::reachFloor() {
  HeroBase& hero = *ObjectMan::getHeroBase();
  fire(E_ApplicationEvent::EAE_ResolvingSpikeOrCushion);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedFloor,
                                 HeroReachedFloorData{.heroPosition = hero.object().worldPosition(),
                                                      .heroHealth = hero.state().health()});
  fire(E_ApplicationEvent::EAE_DoneResolvingSpikesOrCushion);
  fire(E_ApplicationEvent::EAE_GameRoundCompleted);
}

void BoardProgress::defeatLastPeg() { fire(E_ApplicationEvent::EAE_LastPegDefeated); }
void BoardProgress::landOnFinalePlatform() { fire(E_ApplicationEvent::EAE_GameRoundCompleted); }

void BoardProgress::loseAllHealth() {
  HeroState& hero = *ObjectMan::getHeroState();
  hero.modifyHealth(-hero.health());
  fire(E_ApplicationEvent::EAE_GameRoundCompleted);
}

void BoardProgress::selectExit(MapRoom::E_Exit exit) {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ExitSelected, exit);
}

}  // namespace N_game
