#include "physics/preview/SimVisualizer.h"

#include "app/PerfMan.h"
#include "app/events/E_GameEvent.h"
#include "app/input/Control.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroBase.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/launch/BallLauncher.h"
#include "physics/preview/PreCalcTrajectoryCache.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

using N_physics::PhysicsWorld;

const engine::Registered<SimVisualizer> registered{"SimVisualizer"};

// Degrees that the ballista may turn before the dots are wrong.
constexpr float turnToRefresh = 0.1f;
constexpr float noAngle = 999;  // degrees, far from any that it can have

const PerfSettingProfile& profile() {
  static const PerfSettingProfile usual{.simVisualizerDotCount = 100,
                                        .simVisDotsToRefreshPerFrame = 100};
  return PerfMan::singleton() ? PerfMan::singleton()->currentPerfProfile() : usual;
}

bool heroHas(const BuffDefinition* buff) {
  return buff && BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), buff, {});
}

}  // namespace

const engine::Vec3 SimVisualizer::C_HIDDEN_POSITION{999};

void SimVisualizer::describe(engine::Describe<SimVisualizer>& type) {
  using Self = SimVisualizer;
  type.base<engine::Component>()
      .lateOrder(engine::LateOrder::Preview)
      .required("launcher", &Self::_launcher)
      .required("dotPrefab", &Self::_dotPrefab)
      .required("capPrefab", &Self::_capPrefab)
      .required("timeStep", &Self::_timeStep)
      .field("shrinkPerDot", &Self::_shrinkPerDot)
      .field("C_DOT_COUNT", &Self::C_DOT_COUNT)
      .field("useThisDotCountNotPerf", &Self::_useThisDotCountNotPerf)
      .field("physicsStepsPerDot", &Self::_physicsStepsPerDot)
      .field("stopAfterCollision", &Self::_stopAfterCollision)
      .field("buffToCheckForBonusDots", &Self::_buffToCheckForBonusDots)
      .field("dotCountWithBuff", &Self::_dotCountWithBuff)
      .field("buffToCheckForFewerDotsRule", &Self::_buffToCheckForFewerDotsRule)
      .field("dotCountWithFewerRuleBuff", &Self::_dotCountWithFewerRuleBuff)
      .field("buffToCheckForBounceDisplay", &Self::_buffToCheckForBounceDisplay)
      .field("testEnableLiveDotManipulation", &Self::_testEnableLiveDotManipulation)
      .field("dotDeltaPerButtonPress", &Self::_dotDeltaPerButtonPress)
      .check<&Self::check>();
}

void SimVisualizer::check(const engine::Value& where) const {
  const float substeps = _timeStep / PhysicsWorld::substepDuration;
  if (substeps < 1 || substeps != std::round(substeps)) {
    where.fail("timeStep must be a whole number of sub-steps of 1/240 second");
  }
  if (_physicsStepsPerDot < 1 || substeps * _physicsStepsPerDot > PhysicsWorld::maxSubsteps) {
    where.fail("a dot may take 1 to " + std::to_string(PhysicsWorld::maxSubsteps) + " sub-steps");
  }
}

void SimVisualizer::onCreated() {
  _board.emplace();
  _cap = &makeDot(*_capPrefab);
  _dotCountOriginal = _useThisDotCountNotPerf ? C_DOT_COUNT : profile().simVisualizerDotCount;
  modifyDotCountToTarget(_dotCountOriginal);
  updateSimDataTypes();

  using enum E_GameEvent;
  _events.join<&SimVisualizer::onGameInitialized>(EGE_GameInitialized, this);
  _events.join<&SimVisualizer::onPegCreated>(EGE_PegCreated, this);
  _events.join<&SimVisualizer::onPegRemoved>(EGE_PegRemoved, this);
  _events.join<&SimVisualizer::onActorSpawned>(EGE_ActorSpawned, this);
  _events.join<&SimVisualizer::onActorRemoved>(EGE_ActorRemoved, this);
  _events.join<&SimVisualizer::onRoundBeginning>(EGE_RoundBeginning, this);
  _events.join<&SimVisualizer::updateSimDataTypes>(EGE_PerfSettingUpdated, this);
}

void SimVisualizer::onStart() {
  for (const auto& object : Game::getDefaultPhysicsObjects()) {
    if (object) _board->add(*object);
  }
}

void SimVisualizer::forceRefresh() { _predictedAngle = noAngle; }

// --- What happens on the board

void SimVisualizer::onPegCreated(const PegCreatedData& created) {
  if (created.pegState) _board->addPeg(created.pegIndex, *created.pegState);
  forceRefresh();
}

void SimVisualizer::onPegRemoved(const PegRemovedData& removal) {
  _board->removePeg(removal.pegIndex);
  forceRefresh();
}

void SimVisualizer::onActorSpawned(const ActorSpawnedData& spawn) {
  BoardActor* actor = spawn.actor.get();
  if (actor && actor->needsSpecialSimVisTracking()) _board->addActor(*actor);
}

void SimVisualizer::onActorRemoved(const ActorRemovedData& removal) {
  if (const BoardActor* actor = removal.actor.get()) {
    _board->removeActor(*actor);
  }
}

// Sets the number of dots only while a buff changes it: it stays when the buff is gone.
void SimVisualizer::onRoundBeginning() {
  const bool hasMore = heroHas(_buffToCheckForBonusDots);
  const bool hasFewer = heroHas(_buffToCheckForFewerDotsRule);
  if (hasMore && hasFewer) {
    modifyDotCountToTarget(profile().simVisualizerDotCount);
  } else if (hasMore) {
    modifyDotCountToTarget(_dotCountWithBuff);
  } else if (hasFewer) {
    modifyDotCountToTarget(_dotCountWithFewerRuleBuff);
  }
}

void SimVisualizer::updateSimDataTypes() {
  finishRefreshPoints(_online);
  finishRefreshPoints(_offline);
  _online.type = profile().useCheapSimVis ? E_SimType::Cheap : E_SimType::Physics;
  forceRefresh();
}

// --- Predictions

void SimVisualizer::onLateFrame(float) {
  if (_testEnableLiveDotManipulation) manipulateDots();
  if (!_isGameInitialized || !ObjectMan::getHeroBase()) return;
  const bool hasMoverChanged = isCheap() && predictCheaply();
  SimData& full = isCheap() ? _offline : _online;
  predict(full, hasMoverChanged);
  showBest(full);
}

// Says whether something that moves has come into the way or left it.
bool SimVisualizer::predictCheaply() {
  const bool metMover = _online.collidedWithMover();
  updateCachedDotPositions();
  _board->followMovingSpheres();
  startRefreshPoints(_online);
  while (!_online.isComplete()) refreshNextDot(_online);
  return _online.collidedWithMover() != metMover;
}

// A turn makes what is under way worthless. Else the board is looked at again now and then: pegs
// move.
void SimVisualizer::predict(SimData& data, bool hasMoverChanged) {
  const float turn = std::abs(_launcher->getFrameAngle() - _predictedAngle);
  const bool isWrong = turn > turnToRefresh || hasMoverChanged;
  const bool isOld = ++_idleFramesSinceLastUpdate > profile().simVisIdleUpdateFrameDelay;
  if (isWrong || (isOld && data.isComplete())) {
    startRefreshPoints(data);
    _predictedAngle = _launcher->getFrameAngle();
    _idleFramesSinceLastUpdate = 0;
    _isLookingAgain = !isWrong;
  }
  incrementRefreshPoints(data);
}

void SimVisualizer::showBest(const SimData& full) {
  if (isCheap() && _online.collidedWithMover()) return show(_online);
  if (full.isComplete()) return show(full);
  if (!_isLookingAgain) show(_online);
}

void SimVisualizer::startRefreshPoints(SimData& data) {
  const engine::Vec3 start = _launcher->getLaunchPosition();
  data.dataPoints[0] = start;
  data.nextDotToRefresh = 1;
  data.lastDot = 0;
  data.bounce.reset();
  data.end.reset();
  if (data.type == E_SimType::Cheap) return;
  _board->launchHero(*ObjectMan::getHeroBase()->physics(), start,
                     _launcher->getLaunchDirection() * _launcher->getLaunchSpeed());
}

void SimVisualizer::incrementRefreshPoints(SimData& data) {
  for (unsigned i = 0; i < profile().simVisDotsToRefreshPerFrame && !data.isComplete(); ++i) {
    refreshNextDot(data);
  }
}

// A cheap flight can't bounce, so it ends where a true one might go on.
void SimVisualizer::refreshNextDot(SimData& data) {
  const bool isCheap = data.type == E_SimType::Cheap;
  const int dot = data.lastDot = data.nextDotToRefresh++;
  const std::optional<SimContact> contact = isCheap ? flyCheaply(dot) : _board->fly(timePerDot());
  data.dataPoints[dot] =
      isCheap ? engine::Vec3(_cachedDotPositions[dot], 0) : _board->heroPosition();

  if (contact && _stopAfterCollision) {
    const engine::Vec3 touch = contact->firstTouch();
    if (!isCheap && !data.bounce && heroHas(_buffToCheckForBounceDisplay)) {
      data.bounce = touch;
    } else {
      data.dataPoints[dot] = touch;
      data.end = contact;
      return finishRefreshPoints(data);
    }
  }
  const bool hasReachedFloor = data.dataPoints[dot].y < SimParams::floorY();
  if (hasReachedFloor || data.isComplete()) finishRefreshPoints(data);
}

std::optional<SimContact> SimVisualizer::flyCheaply(int dot) const {
  const engine::Vec3 from(_cachedDotPositions[dot - 1], 0);
  const engine::Vec3 to(_cachedDotPositions[dot], 0);
  const unsigned steps = profile().cheapSimVisTestsBetweenDots + 1;
  engine::Vec3 before = from;
  for (unsigned step = 1; step <= steps; ++step) {
    const engine::Vec3 position = glm::mix(from, to, static_cast<float>(step) / steps);
    if (const auto contact = _board->touch(before, position)) return contact;
    before = position;
  }
  return {};
}

void SimVisualizer::finishRefreshPoints(SimData& data) {
  data.nextDotToRefresh = data.dotCount();
  if (data.type == E_SimType::Physics) _board->landHero();
}

void SimVisualizer::updateCachedDotPositions() {
  const engine::Vec2 pivot = _launcher->getPivotPosition();
  const PreCalcTrajectoryCache::Launch launch{
      .pivot = pivot,
      .reach = glm::distance(pivot, engine::Vec2(_launcher->getLaunchPosition())),
      .speed = _launcher->getLaunchSpeed(),
      .gravity = SimParams::gravity(),
      .timePerDot = timePerDot()};
  PreCalcTrajectoryCache::fly(_launcher->getFrameAngle(), launch, _cachedDotPositions);
}

// --- Dots

void SimVisualizer::modifyDotCountToTarget(int count) {
  count = std::max(count, 2);
  for (SimData* data : {&_online, &_offline}) {
    *data = {.type = data->type, .dataPoints = std::vector(count, C_HIDDEN_POSITION)};
    finishRefreshPoints(*data);
  }
  _cachedDotPositions.resize(count);
  for (; dotCount() > count; _dots.pop_back()) _dots.back()->destroy();
  while (dotCount() < count) {
    engine::SceneObject& dot = makeDot(*_dotPrefab);
    dot.setScale(dot.scale() * std::pow(_shrinkPerDot, static_cast<float>(dotCount())));
    _dots.push_back(&dot);
  }
  forceRefresh();
}

engine::SceneObject& SimVisualizer::makeDot(const engine::Template& from) {
  return engine::current().instantiate(from, C_HIDDEN_POSITION, engine::noRotation, &object());
}

// The cap stands in place of the last dot, and of those that would lie inside it.
void SimVisualizer::show(const SimData& data) {
  const bool hasEnd = data.isComplete() && data.lastDot > 0;
  const engine::Vec3 end = hasEnd ? data.dataPoints[data.lastDot] : C_HIDDEN_POSITION;
  for (int i = 1; i < dotCount(); ++i) {
    const engine::Vec3& point = data.dataPoints[i];
    const bool isShown = i <= data.lastDot && glm::distance(point, end) > SimParams::ballRadius();
    _dots[i]->setPosition(isShown ? point : C_HIDDEN_POSITION);
  }
  _cap->setPosition(end);
  if (hasEnd) _fineAimFocalPoint = data.bounce.value_or(end);
}

// For trying out how many dots feel right.
void SimVisualizer::manipulateDots() {
  if (Control::getActionStarted("Ability1"))
    modifyDotCountToTarget(dotCount() + _dotDeltaPerButtonPress);
  if (Control::getActionStarted("AimBrakeL")) modifyDotCountToTarget(_dotCountOriginal);
  if (Control::getActionStarted("Ability2")) _stopAfterCollision = !_stopAfterCollision;
}

}  // namespace N_game
