#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegTally.h"
#include "engine/objects/Component.h"
#include "heroes/HeroState.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {

int PegDefeatInfo::gold(int scarabCount) const {
  const int value = HeroState::multiplyGold(defeatLootValue);
  return scarabTriggeredCount > 0 ? value * scarabCount * GameParams::getScarabMultiplier() : value;
}

namespace {

// Remembers which pegs are defeated until somebody asks for the tally. When the last boss goes down
// nobody will: then it pays for them itself.
class PegTracker final : public engine::Component {
 public:
  static void describe(engine::Describe<PegTracker>& type) { type.base<engine::Component>(); }

 protected:
  void onStart() override {
    using Event = E_GameEvent;
    _events.join<&PegTracker::onRoundBeginning>(Event::EGE_RoundBeginning, this);
    _events.join<&PegTracker::onPegDefeated>(Event::EGE_PegDefeated, this);
    _events.join<&PegTracker::onScarabTriggered>(Event::EGE_ScarabTriggered, this);
    _events.join<&PegTracker::onPegRemoved>(Event::EGE_PegRemoved, this);
    _events.join<&PegTracker::onPegTallyRequested>(Event::EGE_PegTallyRequested, this);
    _events.join<&PegTracker::onVictorySequenceStart>(Event::EGE_VictoryStartOutroAnims, this);
  }

 private:
  void onRoundBeginning() { _scarabsTriggeredCount = 0; }
  void onScarabTriggered() { ++_scarabsTriggeredCount; }

  void onPegDefeated(const PegDefeatedData& defeat) {
    if (defeat.ignorePegTallyTracking || _isOver) return;
    const PegDefeatInfo info{.pegIndex = defeat.pegIndex,
                             .position = defeat.position,
                             .defeatLootValue = defeat.defeatLootValue,
                             .definition = GameParams::getPegDefinition(defeat.definitionId),
                             .isScarabEmpowered = _scarabsTriggeredCount > 0,
                             .scarabTriggeredCount = _scarabsTriggeredCount};
    if (!N_extensions::ListEx::Contains(_pegDefeatedInfos, info)) _pegDefeatedInfos.push_back(info);
  }

  void onPegRemoved(const PegRemovedData& removal) {
    for (PegDefeatInfo& info : _pegDefeatedInfos) {
      if (info.pegIndex == removal.pegIndex) info.isAlreadyRemoved = true;
    }
  }

  void onPegTallyRequested(const bool& isSuppressed) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_PegTallyPublished,
        PegTallyPublishedData{.pegsDefeated = std::exchange(_pegDefeatedInfos, {}),
                              .suppressTallyPresentation = isSuppressed});
  }

  void onVictorySequenceStart() {
    _isOver = true;
    for (const PegDefeatInfo& info : std::exchange(_pegDefeatedInfos, {})) {
      Profile::singleton()->modifyLoot(info.gold(_scarabsTriggeredCount));
    }
  }

  std::vector<PegDefeatInfo> _pegDefeatedInfos;  // since the last tally
  int _scarabsTriggeredCount = 0;                // in this round
  bool _isOver = false;                          // the run is won: nothing is counted any more
  Subscriptions _events;
};
const engine::Registered<PegTracker> registered{"PegTracker"};

}  // namespace
}  // namespace N_game
