#include "monsters/ExitCollisionHandler.h"

#include "app/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardProgress.h"
#include "engine/sound/SoundClip.h"
#include "presentation/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<ExitCollisionHandler> registered{"ExitCollisionHandler"};

}  // namespace

void ExitCollisionHandler::describe(engine::Describe<ExitCollisionHandler>& type) {
  type.base<engine::Component>()
      .required("sign", &ExitCollisionHandler::_sign)
      .field("exitSound", &ExitCollisionHandler::_exitSound)
      .method("select", &ExitCollisionHandler::select);
}

void ExitCollisionHandler::initialize(MapRoom::E_Exit exit, int signFrame) {
  _exit = exit;
  _sign->object().setActive(signFrame >= 0);
  _sign->setFrame(signFrame);
}

void ExitCollisionHandler::select() { BoardProgress::singleton()->leaveBy(*this); }

void ExitCollisionHandler::heroEntered() {
  AudioMan::singleton()->playSFXClip(_exitSound, 0.9f, 1.1f);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PreHeroReachedExit);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedExit);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ExitSelected, _exit);
}

}  // namespace N_game
