#include "app/flow/board/StateResolution.h"

#include "app/flow/board/BoardFlow.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StateRoundIntro.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "board/ObjectMan.h"
#include "board/events/StageEvents.h"
#include "board/pegs/Standing.h"
#include "heroes/HeroState.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {

StateResolution::StateResolution() {
  addChild<StatePresentPegTally>();
  addChild<StatePresentMonsterRoundEndBuffEffects>();
}

bool StateResolution::isOutOfTurns() {
  const ObjectMan::Pegs pegs = ObjectMan::getPegs();
  const bool isOneAlive =
      std::any_of(pegs.begin(), pegs.end(), [](const PegState* peg) { return stands(*peg); });
  const int round = Profile::singleton()->getCurrentRoundIndex();
  const int limit = RuleMan::smallest(&RuleDefinition::turnLimitToWin);
  return isOneAlive && limit > 0 && round >= limit;
}

bool StateResolution::isLost() {
  const HeroState* hero = ObjectMan::getHeroState();
  return isOutOfTurns() || (hero && hero->health() <= 0);
}

void StateResolution::onEnter(const EventArgs&) {
  _scarabsFlying = 0;
  _isScorePresentationComplete = false;
}

void StateResolution::start() {
  fire(E_GameEvent::EGE_RoundEnding);
  if (hasRoundEndBuffEffects()) {
    stateMachine().goToState<StatePresentMonsterRoundEndBuffEffects>();
  } else {
    stateMachine().goToState<StatePresentPegTally>();
  }
}

void StateResolution::update() {
  if (!_isScorePresentationComplete || _scarabsFlying > 0) return;
  if (isOutOfTurns()) {
    AudioMan& audio = *AudioMan::singleton();
    audio.playSFXClip(audio.loseAudienceClip(), 1, 1, 1, true);
    return stateMachine().goToState<StateDemoEndFlow>(false);
  }
  stateMachine().goToState<StateRoundIntro>(RoundIntroInfo{.nextState = typeid(StatePlaying)});
}

bool StateResolution::onApplicationEvent(E_ApplicationEvent event, const EventArgs&) {
  switch (event) {
    case E_ApplicationEvent::EAE_GameScorePresentationCompleted:
      _isScorePresentationComplete = true;
      fire(E_GameEvent::EGE_PegTallyComplete, PegTallyCompleteData{.isBoardExitTally = false});
      return true;
    case E_ApplicationEvent::EAE_GameScarabFlightStarted:
      ++_scarabsFlying;
      return true;
    case E_ApplicationEvent::EAE_GameScarabFlightCompleted:
      _scarabsFlying = std::max(0, _scarabsFlying - 1);
      return true;
    default:
      return false;
  }
}

void StatePresentMonsterRoundEndBuffEffects::onCompletion() {
  stateMachine().goToState<StatePresentPegTally>();
}

}  // namespace N_game
