#include "app/flow/board/BoardFlow.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/StateTransition.h"
#include "app/flow/start/StateCloudConflictReload.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/CheatDeathData.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "services/analytics/DuskbannerTracker.h"

namespace N_game {
namespace {

void freezeForDeath() {
  DuskbannerTracker::postDeath();
  AudioMan& audio = *AudioMan::singleton();
  audio.playSFXClip(audio.loseAudienceClip(), 0.95f, 1.05f, 1, false);
  audio.stopMusic();
  SimulationTime::addTimeScaleModifier("death", 0);
  Control::setActionSet("NoInput");
}

}  // namespace

bool diesAtZeroHealth() {
  if (!RuleMan::any(&RuleDefinition::dieAtZeroHealth) || CheatDeathData::saveHero()) return false;
  freezeForDeath();
  return true;
}

bool hasRoundEndBuffEffects() {
  return BuffMan::hasRoundEffectsFor(E_BuffTargetType::Peg) ||
         BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), BuffDefinition::E_Type::Shock);
}

void reloadForCloudSave(StateMachine& machine) {
  UIEventDispatcher::fireEvent(E_UIEvent::WallsExitRequested);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DemoRestart);
  AudioMan::singleton()->playTitleScreenMusic();
  machine.goToState<StateTransition>(
      TransitionInfo{.destination = typeid(StateCloudConflictReload), .showTitle = true});
}

}  // namespace N_game
