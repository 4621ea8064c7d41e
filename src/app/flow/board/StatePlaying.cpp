#include "app/flow/board/StatePlaying.h"

#include "app/events/E_GameEvent.h"
#include "app/flow/board/StateFinale.h"
#include "app/flow/board/StateResolution.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "board/ObjectMan.h"
#include "heroes/HeroState.h"

namespace N_game {

void StatePlaying::forgetBoard() {
  _isReadyingNextRound = _hitZeroWhileReadyingNextRound = false;
  _alreadyHitZeroHealthThisTurn = _isReadyForFinale = false;
  _death.reset();
}

void StatePlaying::start() {
  _death.reset();
  fire(E_GameEvent::EGE_RoundBeginning);
  fire(E_GameEvent::EGE_RoundBeginning_BuffEffectApplication);
  fire(E_GameEvent::EGE_PostBuffApplication);
}

void StatePlaying::update() {
  if (_death.isRunning()) {
    if (_death.ends(frameTime())) stateMachine().goToState<StateDemoEndFlow>(false);
  } else if (_isReadyForFinale) {
    _isReadyForFinale = false;
    stateMachine().goToState<StateFinale>();
  }
}

bool StatePlaying::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_GameRoundCompleted:
      completeRound();
      return true;
    case E_ApplicationEvent::EAE_LastPegDefeated:
      // While the spikes toss the hero this can wait: the next round begins with another look.
      if (!_isReadyingNextRound) _isReadyForFinale = true;
      return true;
    case E_ApplicationEvent::EAE_ResolvingSpikeOrCushion:
      _isReadyingNextRound = true;
      _isReadyForFinale = false;
      // A hero who has no health left by now gets no extra shot: see completeRound.
      if (ObjectMan::getHeroState()->health() <= 0) _alreadyHitZeroHealthThisTurn = true;
      return true;
    case E_ApplicationEvent::EAE_DoneResolvingSpikesOrCushion:
      _isReadyingNextRound = false;
      return true;
    case E_ApplicationEvent::EAE_ReloadForCloudSaveReconciliation:
      reloadForCloudSave(stateMachine());
      return true;
    case E_ApplicationEvent::EAE_HeroHitZeroHealth:
      hitZeroHealth();
      return true;
    default:
      return false;
  }
}

// A hero that first reached zero while it was being tossed up gets one more shot.
void StatePlaying::completeRound() {
  if (ObjectMan::getHeroState()->health() <= 0 && !_hitZeroWhileReadyingNextRound) {
    return stateMachine().goToState<StateDemoEndFlow>(false);
  }
  _hitZeroWhileReadyingNextRound = _alreadyHitZeroHealthThisTurn = false;
  stateMachine().goToState<StateResolution>();
}

void StatePlaying::hitZeroHealth() {
  if (_death.isRunning()) return;
  if (_isReadyingNextRound && !_alreadyHitZeroHealthThisTurn) _hitZeroWhileReadyingNextRound = true;
  _alreadyHitZeroHealthThisTurn = true;
  if (diesAtZeroHealth()) _death.start(deadAtZeroTime);
}

}  // namespace N_game
