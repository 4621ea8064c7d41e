#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/data/Describe.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// Switches the board's coils on and off in their order, so that only some are live at a time and
// these wander on.
class TeslacoilCoordinator final : public engine::Component {
 public:
  static void describe(engine::Describe<TeslacoilCoordinator>& type) {
    using Self = TeslacoilCoordinator;
    type.base<engine::Component>()
        .required("timeBetweenToggles", &Self::_timeBetweenToggles)
        .required("percentOnAtOnce", &Self::_percentOnAtOnce)
        .required("onBuff", &Self::_onBuff)
        .required("teslaCoilPeg", &Self::_teslaCoilPeg)
        .required("contextEntryID", &Self::_contextEntryID);
  }

 protected:
  void onEnabled() override {
    using Self = TeslacoilCoordinator;
    using enum E_GameEvent;
    _timer = _timeBetweenToggles;
    _events.join<&Self::onPegCreated>(EGE_PegCreated, this);
    _events.join<&Self::onPegDefeated>(EGE_PegDefeated, this);
    _events.join<&Self::onFinishedLoadingActiveBoard>(EGE_FinishedLoadingActiveBoard, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    _timer -= SimulationTime::getDeltaSimulationTime(time);
    if (_timer > 0) return;
    _timer = _timeBetweenToggles;
    if (!_aliveCoils.empty()) step();
  }

 private:
  // --- Who is there

  void onPegCreated(const PegCreatedData& created) {
    if (created.pegState) tryAddPeg(*created.pegState);
  }

  // A loaded board begins with all of them dark.
  void onFinishedLoadingActiveBoard() {
    for (const PegState* peg : ObjectMan::getPegs()) {
      switchOff(peg->boardActor());
      tryAddPeg(*peg);
    }
  }

  void tryAddPeg(const PegState& peg) {
    BoardActor* actor = peg.boardActor();
    const ContextEntry* order = actor ? actor->findContextEntry(_contextEntryID) : nullptr;
    if (!order || peg.definition() != _teslaCoilPeg || isKnown(*actor)) return;
    const auto isBefore = [&](const engine::Ref<BoardActor>& coil) {
      return coil && orderOf(*coil) < order->getIntValue();
    };
    const auto last = std::find_if(_aliveCoils.rbegin(), _aliveCoils.rend(), isBefore);
    _aliveCoils.insert(last.base(), actor);
  }

  bool isKnown(const BoardActor& actor) const {
    return std::any_of(_aliveCoils.begin(), _aliveCoils.end(),
                       [&](const auto& coil) { return coil == &actor; });
  }

  int orderOf(const BoardActor& coil) const {
    const ContextEntry* order = coil.findContextEntry(_contextEntryID);
    return order ? order->getIntValue() : 0;
  }

  void onPegDefeated(const PegDefeatedData& defeat) {
    const PegState* peg = ObjectMan::getPeg(defeat.pegIndex);
    const BoardActor* actor = peg ? peg->boardActor() : nullptr;
    const auto found = std::find_if(_aliveCoils.begin(), _aliveCoils.end(),
                                    [&](const auto& coil) { return actor && coil == actor; });
    if (found == _aliveCoils.end()) return;
    const int place = static_cast<int>(found - _aliveCoils.begin());
    if (place < _nextIndexToLightUp) {
      --_nextIndexToLightUp;
    } else if (place == _nextIndexToLightUp && place == count() - 1) {
      _nextIndexToLightUp = 0;
    }
    _aliveCoils.erase(found);
  }

  // --- Who is on

  void step() {
    if (_nextIndexToLightUp >= count()) _nextIndexToLightUp = 0;
    switchOn(_aliveCoils[_nextIndexToLightUp].get());
    const int most = static_cast<int>(std::ceil(_percentOnAtOnce * static_cast<float>(count())));
    if (most < count()) switchOffBeyond(most);
    _nextIndexToLightUp = (_nextIndexToLightUp + 1) % count();
  }

  // A coil that is on already isn't counted twice, which matters where all may be on.
  void switchOn(BoardActor* coil) {
    if (!coil || BuffMan::hasBuffApplied(coil, _onBuff, "")) return;
    BuffMan::applyBuff(_onBuff, _onBuff->name(), coil, coil, coil, 0, 1);
    ++_countActive;
  }

  // Switches off the coil that has been on for longest. One that is gone by now counts as switched
  // off.
  void switchOffBeyond(int most) {
    const int oldest = ((_nextIndexToLightUp - most) % count() + count()) % count();
    for (; _countActive > most; --_countActive) switchOff(_aliveCoils[oldest].get());
  }

  void switchOff(BoardActor* coil) const {
    if (!coil) return;
    BuffMan::removeBuff({.definition = _onBuff, .shouldRemoveAllStacks = true, .target = coil});
  }

  int count() const { return static_cast<int>(_aliveCoils.size()); }

  // Authored
  float _timeBetweenToggles = 0;  // seconds
  float _percentOnAtOnce = 0;     // 1: all
  const BuffDefinition* _onBuff = nullptr;
  const PegDefinition* _teslaCoilPeg = nullptr;
  ContextKey _contextEntryID;  // by which they are ordered

  // Running
  std::vector<engine::Ref<BoardActor>> _aliveCoils;  // in their order
  float _timer = 0;
  int _nextIndexToLightUp = 0;
  int _countActive = 0;
  Subscriptions _events;
};
const engine::Registered<TeslacoilCoordinator> registered{"TeslacoilCoordinator"};

}  // namespace
}  // namespace N_game
