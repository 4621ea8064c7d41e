#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ContactEvents.h"
#include "board/pegs/PegState.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// The puzzle of the day ends at its boss's chest, and an endless run not at all.
bool isLastOfTheRun() {
  const Profile& profile = *Profile::singleton();
  return profile.activeRunType() != E_RunType::DailyPuzzle &&
         profile.currentWorldIndex() == Profile::worldCount - 1 &&
         profile.mapState()->isCurrentRoomOfBossVariety(profile.currentWorldIndex()) &&
         !RuleMan::any(&RuleDefinition::endlessModeOn);
}

// What a board comes to while weapons and bosses have no rules of their own: every hit takes one
// from a monster's health, and the run is won when its last boss falls.
class BoardProgress final : public engine::Component {
 protected:
  void onEnabled() override {
    using Self = BoardProgress;
    _events.join<&Self::onActorPerformHit>(E_GameEvent::EGE_ActorPerformHit, this);
    _events.join<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onActorPerformHit(const ActorPerformHitData& hit) {
    PegState* monster = hit.target ? hit.target->peg() : nullptr;
    const bool isByHero = hit.source && hit.source->hero();
    if (!isByHero || !monster || !monster->isMonster() || monster->health() <= 0) return;
    monster->takeDamage({.reason = E_HealthModificationReason::Impact,
                         .amount = -1,
                         .type = E_DamageType::Physical,
                         .instigator = hit.source,
                         .source = hit.source,
                         .target = hit.target,
                         .damagedSceneObject = &hit.target->object()});
  }

  void onPegDefeated() {
    if (_isRunWon || !ObjectMan::hasDefeatedRequiredEnemies() || !isLastOfTheRun()) return;
    _isRunWon = true;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_VictoryTriggered);
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_VictoryTriggered);
  }

  bool _isRunWon = false;
  Subscriptions _events;
};
const engine::Registered<BoardProgress> registered{"BoardProgress"};

}  // namespace
}  // namespace N_game
