#include "presentation/shows/DramaCamPresentation.h"

#include "app/PerfMan.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/Standing.h"
#include "engine/draw/DebugLines.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/actions/health/DamageAction.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

const engine::Registered<DramaCamPresentation> registered{"DramaCamPresentation"};

using engine::Vec3;
using N_physics::PhysicsWorld;

constexpr const char* WORLD_ALIAS = "DRAMACAM";
constexpr float MAX_FORWARD_SIM_TIME = 3;   // seconds of a flight that are looked ahead
constexpr float MAX_FORWARD_DISTANCE = 25;  // units of it, likewise
// Units between hero and peg at which the drama begins.
constexpr float DRAMA_THRESHOLD_BUFFER_DISTANCE = 3;
constexpr float FLOOR_DEATH_LOOKAHEAD_TIME = 0.2f;  // seconds
constexpr float LONGEST_FALL = 5;                   // seconds in which a landing is expected
constexpr float DRAMA_TRAVEL_SPEED = 7.5f;          // units a second, as the player sees the actor

bool isCheap() {
  const auto* perfMan = N_application::PerfMan::singleton();
  return perfMan && perfMan->currentPerfProfile().useCheapDramaCamTest;
}

Vec3 directionOf(const Vec3& way) {
  const float length = glm::length(way);
  return length > 0.00001f ? way / length : Vec3(0);
}

// How much slower play must be, so that the actor travels at the speed of a drama.
float slowMotionFor(const BoardActor& actor) {
  const float speed = actor.physics() ? glm::length(actor.physics()->getLinearVelocity()) : 0;
  return speed < 0.0001f ? DRAMA_TRAVEL_SPEED : DRAMA_TRAVEL_SPEED / speed;
}

int substepsOf(float seconds) {
  return std::max(1, static_cast<int>(std::lround(seconds / PhysicsWorld::substepDuration)));
}

float blendOf(const engine::KeyedCurve& curve, float seconds, float slow) {
  return glm::mix(slow, 1.0f, std::clamp(curve.at(seconds), 0.0f, 1.0f));
}

}  // namespace

void DramaCamPresentation::Staging::describe(engine::Describe<Staging>& type) {
  type.required("zoomIntro", &Staging::zoomIntro)
      .required("zoomOutro", &Staging::zoomOutro)
      .required("simTimeIntro", &Staging::simTimeIntro)
      .required("simTimeOutro", &Staging::simTimeOutro)
      .field("dramaStartDistance", &Staging::dramaStartDistance)
      .field("dramaZoomedDistance", &Staging::dramaZoomedDistance)
      .field("cheapDistance", &Staging::cheapDistance);
}

void DramaCamPresentation::describe(engine::Describe<DramaCamPresentation>& type) {
  using Self = DramaCamPresentation;
  type.base<engine::Component>()
      .required("hero", &Self::_hero)
      .required("other", &Self::_other)
      .required("timeStep", &Self::timeStep)
      .field("cheapCosTheta", &Self::CHEAP_DRAMA_CAM_COSTHETA)
      .field("cheapStepCount", &Self::CHEAP_DRAMA_CAM_STEP_COUNT)
      .field("cheapDistanceScale", &Self::CHEAP_DRAMA_CAM_DISTANCE_SCALE)
      .field("cheapMovingAwayFramesCutoff", &Self::CHEAP_CAM_MOVING_AWAY_FRAMES_CUTOFF)
      .field("drawDebug", &Self::_drawDebug)
      .check<&Self::check>();
}

void DramaCamPresentation::check(const engine::Value& where) const {
  if (timeStep <= 0) where.fail("timeStep must be above 0");
}

void DramaCamPresentation::onCreated() {
  using Self = DramaCamPresentation;
  _board.emplace(WORLD_ALIAS);
  for (const auto& object : Game::getDefaultPhysicsObjects()) {
    if (object) _board->add(*object);
  }
  _events.join<&Self::onPegCreated>(E_GameEvent::EGE_PegCreated, this);
  _events.join<&Self::onPegRemoved>(E_GameEvent::EGE_PegRemoved, this);
  _events.join<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
  _events.join<&Self::onActorSpawned>(E_GameEvent::EGE_ActorSpawned, this);
  _events.join<&Self::onActorRemoved>(E_GameEvent::EGE_ActorRemoved, this);
  _events.join<&Self::onProjectileHasCollided>(E_GameEvent::EGE_ProjectileHasCollided, this);
  _events.join<&Self::onHeroCreated>(E_GameEvent::EGE_HeroCreated, this);
  _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  _events.join<&Self::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
  _events.join<&Self::onHeroLaunchCompleted>(E_GameEvent::EGE_HeroLaunchCompleted, this);
  _events.join<&Self::onHeroLanded>(E_GameEvent::EGE_HeroReachedFloor, this);
  _events.join<&Self::onHeroLanded>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
  _events.join<&Self::onBroadcastSpikeDamage>(E_GameEvent::EGE_BroadcastSpikeDamage, this);
}

// The routines end here, and can no longer take back their zoom and slow motion.
void DramaCamPresentation::onDisabled() {
  for (const auto& session : _activeDramaSessions) {
    CameraController::removeZoomModifier(session->name);
    SimulationTime::removeTimeScaleModifier(session->name);
  }
  _activeDramaSessions.clear();
}

// --- The last monster

void DramaCamPresentation::onPegCreated(const PegCreatedData& created) {
  if (!created.pegState) return;
  _board->addPeg(created.pegIndex, *created.pegState);
  if (!created.isDefeatRequiredToExit) return;
  _requiredPegs.insert(created.pegIndex);
  if (_requiredPegs.size() < 2) return;
  _finalPegId = -1;
  interrupt([](const DramaSession&) { return true; });
}

void DramaCamPresentation::onPegRemoved(const PegRemovedData& removal) {
  _board->removePeg(removal.pegIndex);
}

void DramaCamPresentation::onPegDefeated(const PegDefeatedData& defeat) {
  if (!defeat.wasDefeatRequiredToExit) return;
  _requiredPegs.erase(defeat.pegIndex);
  _finalPegId = -1;
  if (_requiredPegs.size() == 1) assignFinalPeg(defeat.pegIndex);
  if (_requiredPegs.empty()) interrupt([](const DramaSession&) { return true; });
}

void DramaCamPresentation::onRoundBeginning() {
  if (_requiredPegs.size() == 1 && _finalPegId < 0) assignFinalPeg(-1);
}

void DramaCamPresentation::assignFinalPeg(int ignoredPegIndex) {
  for (const int index : _requiredPegs) {
    const PegState* peg = index == ignoredPegIndex ? nullptr : ObjectMan::getPeg(index);
    if (peg && stands(*peg) && !peg->hasReplacementPegThatsRequiredForExit()) _finalPegId = index;
  }
}

PegState* DramaCamPresentation::finalPeg() const {
  return _finalPegId < 0 ? nullptr : ObjectMan::getPeg(_finalPegId);
}

// --- Who may fell it

void DramaCamPresentation::onHeroCreated(const HeroCreatedData&) {
  track(ObjectMan::getHeroActor());
}

void DramaCamPresentation::onActorSpawned(const ActorSpawnedData& spawn) {
  if (spawn.needsDramaCamTracking) track(spawn.actor.get());
}

void DramaCamPresentation::onActorRemoved(const ActorRemovedData& removal) {
  stopTrackingActor(removal.actor.get());
}

void DramaCamPresentation::onProjectileHasCollided(const ProjectileHasCollidedData& hit) {
  stopTrackingActor(hit.projectileActor.get());
}

void DramaCamPresentation::track(BoardActor* actor) {
  if (actor) _trackedActors.push_back({.actor = actor});
}

void DramaCamPresentation::stopTrackingActor(const BoardActor* actor) {
  std::erase_if(_trackedActors,
                [&](const TrackedActor& one) { return !one.actor || one.actor.get() == actor; });
  interrupt([&](const DramaSession& session) { return session.actor.get() == actor; });
}

void DramaCamPresentation::interrupt(const std::function<bool(const DramaSession&)>& isMeant) {
  for (const auto& session : _activeDramaSessions) session->isInterrupted |= isMeant(*session);
}

void DramaCamPresentation::onFinaleStarted() {
  interrupt([](const DramaSession&) { return true; });
  _hasFinaleStarted = true;
}

void DramaCamPresentation::onHeroLaunchCompleted() {
  _shouldConsiderFrame = true;
  _secondsFalling = 0;
}

void DramaCamPresentation::onHeroLanded() {
  _shouldConsiderFrame = false;
  interrupt([](const DramaSession& session) { return session.type == E_Type::Floor; });
}

void DramaCamPresentation::onBroadcastSpikeDamage(const BroadcastSpikeDamageData& damage) {
  _spikeDamage = static_cast<float>(damage.amount);
}

// --- Whether it comes to that

void DramaCamPresentation::onLateFrame(float time) {
  if (!_shouldConsiderFrame && _trackedActors.size() < 2) return;
  if (!_hasFinaleStarted) testFloor(time);
  testPeg();
  for (TrackedActor& one : _trackedActors) ++one.framesSinceSimulation;
}

// Every frame of the fall counts as a drama of its own, so that the camera stays near until the
// landing. A hero who falls through one trapdoor after another may never land.
void DramaCamPresentation::testFloor(float time) {
  const HeroState* hero = ObjectMan::getHeroState();
  BoardActor* actor = ObjectMan::getHeroActor();
  if (!hero || !actor || !actor->physics() || hero->health() > _spikeDamage) return;
  const float speed = actor->physics()->getLinearVelocity().y;
  const float soon = actor->object().worldPosition().y + speed * FLOOR_DEATH_LOOKAHEAD_TIME;
  if (speed >= 0 || soon >= SimParams::floorY()) return;
  _secondsFalling += time;
  if (_secondsFalling < LONGEST_FALL) queueDramaSession(*actor, E_Type::Floor);
}

// One actor a frame, the one that has waited longest.
void DramaCamPresentation::testPeg() {
  const PegState* peg = finalPeg();
  if (!peg || _trackedActors.empty()) return;
  const auto next =
      std::ranges::max_element(_trackedActors, {}, &TrackedActor::framesSinceSimulation);
  BoardActor* actor = next->actor.get();
  if (!actor || !actor->physics() || !canDealLethalDamage(*actor, *peg)) return;
  const bool isBusy = std::ranges::any_of(
      _activeDramaSessions, [&](const auto& session) { return session->actor.get() == actor; });
  if (isBusy) return;
  if (!isCheap()) next->framesSinceSimulation = 0;
  if (isCheap() ? willHitCheaply(*actor) : willHit(*actor)) {
    queueDramaSession(*actor, E_Type::Peg);
  }
}

// An invulnerable peg isn't asked for the damage, since the game would announce that it was
// blocked.
bool DramaCamPresentation::canDealLethalDamage(const BoardActor& trackedActor,
                                               const PegState& peg) {
  const auto* damage = trackedActor.findTriggerAction<DamageAction>(E_BoardEvent::ActorPerformHit);
  if (!damage) {
    damage = trackedActor.findTriggerAction<DamageAction>(E_BoardEvent::ActorEnterCollision);
  }
  if (!damage || !peg.boardActor() || peg.getStatValue(Stat::E_Type::Invulnerability) > 0) {
    return false;
  }
  return damage
             ->calculatePotentialDamageAgainstTarget(&trackedActor, *peg.boardActor(),
                                                     trackedActor.level(), 1)
             .damageAmount >= peg.health();
}

float DramaCamPresentation::calculateDramaDistance(const BoardActor& actor) const {
  constexpr float heroRadius = 2, otherRadius = 0.2f;
  const PegState* peg = finalPeg();
  if (!peg) return 0;
  const float distance =
      PegDefinition::getRadiusForSize(peg->definition()->size) +
      (actor.hero() ? heroRadius + DRAMA_THRESHOLD_BUFFER_DISTANCE : otherRadius);
  return isCheap() ? distance * CHEAP_DRAMA_CAM_DISTANCE_SCALE : distance;
}

bool DramaCamPresentation::willHit(BoardActor& actor) {
  const Vec3 target = finalPeg()->object().worldPosition();
  const Vec3 start = actor.object().worldPosition();
  const float hitDistance = calculateDramaDistance(actor);
  const float touch =
      PegDefinition::getRadiusForSize(finalPeg()->definition()->size) + SimParams::ballRadius();
  const float longestPath = stagingOf(&actor).dramaStartDistance;
  const auto isOutOfReach = [&](float distance, float path) {
    return distance - hitDistance >= longestPath - path;
  };
  if (isOutOfReach(glm::distance(start, target), 0)) return false;

  const int substeps = substepsOf(actor.hero() ? timeStep : timeStep / 2);
  const float step = static_cast<float>(substeps) * PhysicsWorld::substepDuration;
  _board->launchAsItFlies(*actor.physics());
  Vec3 previous = start;
  float closest = std::numeric_limits<float>::max(), pathAtClosest = 0, path = 0;
  int stepsAtRest = 0;  // one may be the top of a throw
  for (float time = 0; time < MAX_FORWARD_SIM_TIME && path < MAX_FORWARD_DISTANCE; time += step) {
    _board->glide(substeps);
    const Vec3 position = _board->heroPosition();
    const float way = glm::distance(position, std::exchange(previous, position));
    path += way;
    stepsAtRest = way < 0.001f ? stepsAtRest + 1 : 0;
    if (stepsAtRest > 3) break;
    const float distance = glm::distance(position, target);
    if (_drawDebug) {
      const bool isNear = distance < hitDistance;
      engine::debugLine(position, target, isNear ? engine::Color{0, 1, 0} : engine::Color{1, 0, 0});
    }
    if (distance < closest) {
      closest = distance;
      pathAtClosest = path;
    }
    if (closest >= hitDistance && isOutOfReach(distance, path)) break;
    if (actor.hero() && closest < touch) break;  // the blow is struck
  }
  _board->landHero();
  return closest < glm::distance(start, target) && closest < hitDistance &&
         pathAtClosest < longestPath;
}

bool DramaCamPresentation::willHitCheaply(const BoardActor& actor) const {
  const Vec3 target = finalPeg()->object().worldPosition();
  const Vec3 velocity = actor.physics()->getLinearVelocity();
  Vec3 position = actor.object().worldPosition();
  const float straightness = glm::dot(directionOf(velocity), directionOf(target - position));
  if (straightness <= CHEAP_DRAMA_CAM_COSTHETA) return false;
  for (int i = 0; i < CHEAP_DRAMA_CAM_STEP_COUNT; ++i, position += velocity * timeStep) {
    if (glm::distance(position, target) < stagingOf(&actor).cheapDistance) return true;
  }
  return false;
}

// --- The drama itself

const DramaCamPresentation::Staging& DramaCamPresentation::stagingOf(
    const BoardActor* actor) const {
  return actor && actor->hero() ? _hero : _other;
}

void DramaCamPresentation::queueDramaSession(BoardActor& actor, E_Type type) {
  const auto session = std::make_shared<DramaSession>();
  session->actor = &actor;
  session->name = WORLD_ALIAS + std::to_string(_nextSessionId++);
  session->type = type;
  session->requiredDistance = isCheap() ? 1000 : calculateDramaDistance(actor);
  session->previousDistance = std::numeric_limits<float>::max();
  _activeDramaSessions.push_back(session);
  start(present(session));
}

void DramaCamPresentation::lookFromNear(const DramaSession& session, float zoom) {
  if (session.zoomInterrupted) {
    CameraController::removeZoomModifier(session.name);
  } else {
    CameraController::addZoomModifier(session.name,
                                      ZoomInfo::CreateActorZoom(zoom, session.actor.get()));
  }
}

engine::Routine DramaCamPresentation::present(std::shared_ptr<DramaSession> session) {
  const Staging& staging = stagingOf(session->actor.get());
  if (AudioMan* audio = AudioMan::singleton()) {
    audio->startAnticipation(session->type == E_Type::Peg);
  }
  float slow = 1, speed = 1, zoom = 1;

  for (float time = 0; time < staging.zoomIntro.lastTime() && !session->isInterrupted;) {
    if (!session->zoomInterrupted) zoom = staging.zoomIntro.at(time);
    slow = slowMotionFor(*session->actor);
    speed = blendOf(staging.simTimeIntro, time, slow);
    lookFromNear(*session, zoom);
    SimulationTime::addTimeScaleModifier(session->name, speed);
    co_await engine::nextFrame();
    time += engine::services().clock.frameTime();
    watch(*session);
  }

  constexpr float frozen = 0.005f;  // time that stands still isn't part of the drama
  const float hold = staging.dramaZoomedDistance / DRAMA_TRAVEL_SPEED;
  for (float time = 0; time < hold && !session->isInterrupted;) {
    co_await engine::nextFrame();
    if (SimulationTime::getSimulationSpeed() >= frozen) {
      time += engine::services().clock.frameTime();
    }
    watch(*session);
    if (session->zoomInterrupted) CameraController::removeZoomModifier(session->name);
  }

  easeOff(*session);
  if (session->zoomInterrupted) zoom = 1;
  for (float time = 0; time < staging.zoomOutro.lastTime();) {
    lookFromNear(*session, std::min(staging.zoomOutro.at(time), zoom));
    SimulationTime::addTimeScaleModifier(
        session->name, std::max(speed, blendOf(staging.simTimeOutro, time, slow)));
    co_await engine::nextFrame();
    time += engine::services().clock.frameTime();
  }
  CameraController::removeZoomModifier(session->name);
  SimulationTime::removeTimeScaleModifier(session->name);
  std::erase(_activeDramaSessions, session);
}

// A fall has a new session in every frame. The music ends with the last of them, or it would
// stutter.
void DramaCamPresentation::easeOff(DramaSession& session) {
  session.isTense = false;
  if (std::ranges::any_of(_activeDramaSessions, [](const auto& one) { return one->isTense; })) {
    return;
  }
  if (AudioMan* audio = AudioMan::singleton()) audio->cancelVictoryAnticipation();
}

// A drama ends early when the actor misses after all. A skill gives the player the view back.
void DramaCamPresentation::watch(DramaSession& session) const {
  if (!session.actor) session.isInterrupted = true;
  if (session.isInterrupted) return;
  const Vec3 position = session.actor->object().worldPosition();
  const PegState* peg = finalPeg();
  const float distance =
      session.type == E_Type::Floor
          ? std::abs(position.y - SimParams::floorY())
          : glm::distance(position, peg ? peg->object().worldPosition() : Vec3(0));
  session.hasEntered |= distance < session.requiredDistance;
  session.isInterrupted = session.hasEntered && distance > session.requiredDistance;
  const bool isMovingAway = distance > session.previousDistance;
  session.movingAwayCount = isMovingAway ? session.movingAwayCount + 1 : 0;
  session.isInterrupted |=
      isCheap() && session.movingAwayCount > CHEAP_CAM_MOVING_AWAY_FRAMES_CUTOFF;
  session.previousDistance = distance;

  HeroState* hero = ObjectMan::getHeroState();
  session.zoomInterrupted |= hero && hero->abilityCaster()->hasActiveAbility();
}

}  // namespace N_game
