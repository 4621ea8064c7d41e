#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/Action.h"
#include "monsters/projectiles/ProjectileController.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

using Key = ContextNamespace;

// How near two points are that one passes, on its way from one place to another.
float squaredDistance(const engine::Vec3& from, const engine::Vec3& to, const engine::Vec3& point) {
  const engine::Vec3 way = to - from;
  const float length = glm::dot(way, way);
  const float part = length > 0 ? glm::clamp(glm::dot(point - from, way) / length, 0.0f, 1.0f) : 0;
  const engine::Vec3 gap = from + way * part - point;
  return glm::dot(gap, gap);
}

// Goes from monster to monster, each once, straight through whatever is between them. What it does
// to them, and its own end, are its actions'.
class ChainProjectileController final : public ProjectileController {
 public:
  static void describe(engine::Describe<ChainProjectileController>& type) {
    using Self = ChainProjectileController;
    type.base<ProjectileController>()
        .field("launchDelay", &Self::_launchDelay)
        .required("onReachedTarget", &Self::_onReachedTarget)
        .required("onFailedToFindTarget", &Self::_onFailedToFindTarget)
        .check<&Self::check>();
  }

  void getStats(std::vector<const Stat*>& stats) const override {
    for (const Action* action : _onReachedTarget) action->getStats(stats);
  }

 protected:
  void onStart() override {
    ProjectileController::onStart();
    const ContextEntry* entry =
        boardActor() ? boardActor()->findContextEntry(Key::KEY_INSTIGATOR) : nullptr;
    _instigator = entry ? entry->getBoardActorValue() : nullptr;
    if (_instigator) _previousTargets.push_back(_instigator);
    if (epo()) epo()->resetVelocity();
    _timeUntilLaunch = _launchDelay;
  }

  bool needsDestroy() const override { return false; }

  void onFrame(float dt) override {
    ProjectileController::onFrame(dt);
    const float time = SimulationTime::getDeltaSimulationTime(dt);
    _timeUntilLaunch -= time;
    if (_timeUntilLaunch > 0) return;
    if (!_currentTarget || !_currentTarget->hasHealth()) findTarget();
    const engine::Vec3 before = object().worldPosition();
    const engine::Vec3 after = before + _velocity * time;
    object().setWorldPosition(after);
    if (!_currentTarget) return;
    if (squaredDistance(before, after, _currentTarget->object().worldPosition()) < 0.5f) {
      arrive();
    } else if (isLost(after)) {
      findTarget();
    }
  }

 private:
  void check(const engine::Value& where) const {
    if (_onFailedToFindTarget.empty()) where.fail("without a target left it would stay for ever");
    const auto* physics = object().get<EnginePhysicsObject>();
    if (physics && !physics->isKinematic()) {
      where.fail("a chain projectile moves by itself: its body has to be kinematic");
    }
  }

  // Past a target that has moved, nothing else would end its flight.
  static bool isLost(const engine::Vec3& position) {
    return std::abs(position.x) > std::abs(SimParams::wallDistance()) ||
           position.y < SimParams::finaleFloorY() || position.y > SimParams::ceilingY();
  }

  void findTarget() {
    if (epo()) epo()->resetVelocity();
    ObjectMan::Actors ignored;
    for (const auto& target : _previousTargets) {
      if (target) ignored.push_back(target.get());
    }
    const engine::Vec3 position = object().worldPosition();
    const PegState* peg = ObjectMan::getNearestMonsterPeg(position, ignored);
    _currentTarget = peg ? peg->boardActor() : nullptr;
    if (!_currentTarget) {
      _velocity = engine::Vec3(0);
      return play(_onFailedToFindTarget);
    }
    const engine::Vec3 way = _currentTarget->object().worldPosition() - object().worldPosition();
    _velocity = engine::directionOf(way) * speed();
  }

  void arrive() {
    const engine::Ref<BoardActor> reached = _currentTarget;
    play(_onReachedTarget);
    _previousTargets.push_back(reached);
    findTarget();
  }

  void play(const std::vector<const Action*>& actions) const {
    BoardEventContext context;
    context.set(Key::KEY_SELF, engine::Ref<BoardActor>(boardActor()));
    context.set(Key::KEY_SOURCE, engine::Ref<BoardActor>(boardActor()));
    context.set(Key::KEY_INSTIGATOR, _instigator);
    if (_currentTarget) context.set(Key::KEY_TARGET, _currentTarget);
    if (boardActor()) boardActor()->applyContextEntries(context);
    for (const Action* action : actions) action->trigger(context);
  }

  // Authored
  float _launchDelay = 0;  // seconds of play
  std::vector<const Action*> _onReachedTarget;
  std::vector<const Action*> _onFailedToFindTarget;  // each frame, until one of them removes it

  // Running
  engine::Ref<BoardActor> _instigator;
  std::vector<engine::Ref<BoardActor>> _previousTargets;
  engine::Ref<BoardActor> _currentTarget;
  float _timeUntilLaunch = 0;
  engine::Vec3 _velocity{0};  // as when it chose its target
};

const engine::Registered<ChainProjectileController> registered{"ChainProjectileController"};

}  // namespace
}  // namespace N_game
