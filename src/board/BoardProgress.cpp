#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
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

// The run is won when its last boss falls. What is still to be paid is paid first.
class BoardProgress final : public engine::Component {
 protected:
  void onEnabled() override {
    _events.join<&BoardProgress::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
    _events.join<&BoardProgress::endRun>(E_GameEvent::EGE_VictoryCompleteOutroAnims, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onPegDefeated() {
    if (_isRunWon || !ObjectMan::hasDefeatedRequiredEnemies() || !isLastOfTheRun()) return;
    _isRunWon = true;
    using Event = E_GameEvent;
    for (const Event event : {Event::EGE_VictoryTriggered, Event::EGE_VictoryStartOutroAnims,
                              Event::EGE_VictoryCompleteOutroAnims}) {
      GameEventDispatcher::fireEvent(event);
    }
  }
  void endRun() { ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_VictoryTriggered); }

  bool _isRunWon = false;
  Subscriptions _events;
};
const engine::Registered<BoardProgress> registered{"BoardProgress"};

}  // namespace
}  // namespace N_game
