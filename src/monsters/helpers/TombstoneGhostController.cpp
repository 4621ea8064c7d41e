#include "app/BezierCurve.h"
#include "app/ListEx.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "heroes/IDamageable.h"
#include "heroes/actions/Action.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

using engine::Vec3;
using N_application::BezierCurve;
using N_application::ERandom;
using N_extensions::ArrayEx;

const ContextKey claimed = "CLAIMEDFORGHOST";

// What is left of a monster drifts to a peg that would do for a new one, does there what its
// actions say, and is gone. Where nothing is left for it, it leaves the stage.
class TombstoneGhostController final : public engine::Component {
 public:
  enum class E_State { NeedsTarget, TrackingTarget, NoTargets };

  struct TargetActionPair {
    static void describe(engine::Describe<TargetActionPair>& type) {
      type.required("targetPegDefinition", &TargetActionPair::targetPegDefinition)
          .required("actions", &TargetActionPair::actions);
    }

    const PegDefinition* targetPegDefinition = nullptr;
    std::vector<const Action*> actions;
  };

  static void describe(engine::Describe<TombstoneGhostController>& type) {
    using Self = TombstoneGhostController;
    type.base<engine::Component>()
        .required("skullPegDefinition", &Self::_skullPegDefinition)
        .field("tombstonePegDefinitions", &Self::_tombstonePegDefinitions)
        .field("onSkullArrival", &Self::_onSkullArrival)
        .field("onSkullArrivalTargetActionPairs", &Self::_onSkullArrivalTargetActionPairs)
        .field("onTombstoneArrival", &Self::_onTombstoneArrival)
        .field("onTombstoneArrivalTargetActionPairs", &Self::_onTombstoneArrivalTargetActionPairs)
        .required("speed", &Self::_speed)
        .field("angleVariation", &Self::_angleVariation);
  }

 protected:
  void onFrame(float dt) override {
    if (_currentState == E_State::TrackingTarget && !isTargetThere()) {
      _currentState = E_State::NeedsTarget;
    }
    if (_currentState != E_State::TrackingTarget) updateTarget();
    _time += SimulationTime::getDeltaSimulationTime(dt) * _speed;
    const float part = std::min(_time, 1.0f);  // a long step must not carry it past
    const Vec3 place =
        BezierCurve::evaluateOrder2(part, _startPosition, _controlPosition, _targetPosition);
    object().setWorldPosition(place);
    if (part >= 1 || glm::distance(place, _targetPosition) < 1) arrive();
  }

 private:
  using Definitions = std::vector<const PegDefinition*>;
  using Actions = std::vector<const Action*>;

  bool isTargetThere() const {
    if (!_currentTarget) return false;
    const IDamageable* damageable = _currentTarget->damageable();
    return !damageable || damageable->isAlive();
  }

  // --- Where to

  void updateTarget() {
    const E_State before = _currentState;
    _currentTarget = findTarget(_skullPegDefinition);
    if (!_currentTarget) _currentTarget = findTarget(_tombstonePegDefinitions);
    _currentState = _currentTarget ? E_State::TrackingTarget : E_State::NoTargets;
    if (_currentTarget) _currentTarget->setBoolContextEntry(claimed, true);
    if (_currentTarget || before != E_State::NoTargets) computeControlPositions();
  }

  static BoardActor* findTarget(Definitions& kinds) {
    ArrayEx::Shuffle(kinds);
    for (const PegDefinition* kind : kinds) {
      BoardActor* found = ObjectMan::getRandomAlivePeg(kind, [](int, const PegState& peg) {
        return !peg.boardActor()->findContextEntry(claimed);
      });
      if (found) return found;
    }
    return nullptr;
  }

  // The start is subtracted twice on purpose: it makes the ghost swoop low over the board.
  void computeControlPositions() {
    _time = 0;
    _startPosition = object().worldPosition();
    _targetPosition =
        _currentTarget ? _currentTarget->object().worldPosition() : _noTargetEndPosition;
    const Vec3 offset = (_targetPosition - _startPosition) * 0.5f - _startPosition;
    const float angle = ERandom::Default.Range(-_angleVariation, _angleVariation);
    _controlPosition = _startPosition + engine::turned(angle) * offset;
  }

  // --- There

  void arrive() {
    if (_currentTarget) haunt(*_currentTarget);
    object().destroyNow();
  }

  void haunt(BoardActor& target) const {
    const PegDefinition* kind = target.peg() ? target.peg()->definition() : nullptr;
    BoardEventContext context;
    context.set(ContextNamespace::KEY_TARGET, engine::Ref<BoardActor>(&target));
    if (ArrayEx::Contains(_skullPegDefinition, kind)) {
      play(_onSkullArrival, _onSkullArrivalTargetActionPairs, kind, context);
    } else if (ArrayEx::Contains(_tombstonePegDefinitions, kind)) {
      play(_onTombstoneArrival, _onTombstoneArrivalTargetActionPairs, kind, context);
    }
  }

  static void play(const Actions& always, const std::vector<TargetActionPair>& pairs,
                   const PegDefinition* kind, BoardEventContext& context) {
    for (const Action* action : always) action->trigger(context);
    const auto last = std::find_if(pairs.rbegin(), pairs.rend(), [&](const TargetActionPair& pair) {
      return pair.targetPegDefinition == kind;
    });
    if (last == pairs.rend()) return;
    for (const Action* action : last->actions) action->trigger(context);
  }

  // Authored
  Definitions _skullPegDefinition;  // these first
  Definitions _tombstonePegDefinitions;
  Actions _onSkullArrival;
  std::vector<TargetActionPair> _onSkullArrivalTargetActionPairs;
  Actions _onTombstoneArrival;
  std::vector<TargetActionPair> _onTombstoneArrivalTargetActionPairs;
  float _speed = 0;            // of the whole way, a second
  float _angleVariation = 45;  // degrees to either side

  // Running
  E_State _currentState = E_State::NeedsTarget;
  float _time = 0;  // 0 to 1 along the curve
  Vec3 _startPosition{0};
  Vec3 _controlPosition{0};
  Vec3 _targetPosition{0};
  engine::Ref<BoardActor> _currentTarget;
  Vec3 _noTargetEndPosition{0, 120, 0};
};

const engine::Registered<TombstoneGhostController> registered{"TombstoneGhostController"};

}  // namespace
}  // namespace N_game
