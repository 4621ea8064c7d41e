#include "app/flow/board/StateTimedAction.h"

#include "run/definitions/GameParams.h"

namespace N_game {

void StateTimedAction::onEnter(const EventArgs&) {
  _timer = 0;
  _isCompleted = false;
}

void StateTimedAction::update() {
  if (_isCompleted) return;
  _timer += frameTime();
  if (_timer < _desiredDuration) return;
  onCompletion();
  _isCompleted = true;
}

StateRoundEndBuffEffects::StateRoundEndBuffEffects()
    : StateTimedAction(GameParams::endRoundMonsterEffectPresentationDuration()) {}

void StateRoundEndBuffEffects::onStart() {
  fire(E_GameEvent::EGE_PRE_RoundEnding_MonsterBuffEffectApplication);
  fire(E_GameEvent::EGE_RoundEnding_MonsterBuffEffectApplication);
}

}  // namespace N_game
