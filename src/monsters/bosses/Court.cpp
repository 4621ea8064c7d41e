#include "monsters/bosses/Court.h"

#include <algorithm>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/Standing.h"
#include "engine/objects/Component.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Puzzles ask for all of them.
bool staysWithoutBoss() {
  const Profile* profile = Profile::singleton();
  return profile && profile->activeRunType() == E_RunType::DailyPuzzle;
}

// Once the last boss has fallen, those who came with it go as well, one after the other: with
// nothing left to decide, nobody should have to chase a mouse.
class CourtFlees final : public engine::Component {
 public:
  using Self = CourtFlees;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("delay", &Self::_delay)
        .required("interval", &Self::_interval);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
    _events.join<&Self::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    if (!_isFleeing) return;
    _untilNext -= time;
    if (_untilNext > 0) return;
    _untilNext = _interval;
    _isFleeing = oneFlees();
  }

 private:
  void onPegDefeated(const PegDefeatedData& defeat) {
    const PegState* fallen = ObjectMan::getPeg(defeat.pegIndex);
    if (!fallen || !fallen->isBoss() || staysWithoutBoss()) return;
    const ObjectMan::Pegs pegs = ObjectMan::getPegs();
    _isFleeing = std::none_of(pegs.begin(), pegs.end(), [](const PegState* peg) {
      return peg->isBoss() && keepsExitsShut(*peg);
    });
    _untilNext = _delay;
  }

  // Whoever is still here then goes at once: the next shot is aimed at a chest.
  void onRoundEnding() {
    while (_isFleeing) _isFleeing = oneFlees();
  }

  static bool oneFlees() {
    for (PegState* peg : ObjectMan::getPegs()) {
      if (!stands(*peg)) continue;
      peg->modifyHealth({.amount = -peg->health(), .target = peg->boardActor()}, false);
      return true;
    }
    return false;
  }

  // Authored, in seconds
  float _delay = 0;
  float _interval = 0;

  // Running
  bool _isFleeing = false;
  float _untilNext = 0;
  Subscriptions _events;
};
const engine::Registered<CourtFlees> registered{"CourtFlees"};

}  // namespace

bool Court::decidesBoard(const PegState& peg) {
  if (!stands(peg) || peg.hasReplacementPegThatsRequiredForExit()) return false;
  const bool isCourtLeft = peg.isBoss() && !staysWithoutBoss();
  const ObjectMan::Pegs pegs = ObjectMan::getPegs();
  return std::none_of(pegs.begin(), pegs.end(), [&](const PegState* other) {
    return other != &peg && keepsExitsShut(*other) && (!isCourtLeft || other->isBoss());
  });
}

}  // namespace N_game
