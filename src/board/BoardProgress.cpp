#include "board/BoardProgress.h"

#include "app/GameEventData.h"
#include "app/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/system/Random.h"
#include "heroes/HeroBase.h"
#include "monsters/ExitCollisionHandler.h"
#include "physics/SimulationTime.h"
#include "run/Profile.h"
#include "run/RuleDefinition.h"
#include "run/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<BoardProgress> registered{"BoardProgress"};

constexpr float floorHeight = 4;
constexpr float aboveStage = 140;  // out of sight; the next load begins there
constexpr float flightSpeed = 75;  // units a second
constexpr float stepDown = 26;     // from peg to peg
constexpr float stepAside = 30;

void fire(E_ApplicationEvent event) { ApplicationStateMachine::fireEvent(event); }

engine::SceneObject& hero() { return ObjectMan::getHeroBase()->object(); }
engine::Vec2 placeOf(const engine::SceneObject& object) { return object.worldPosition(); }

void tell(engine::SceneObject& actor, const char* trigger) {
  if (auto* animator = actor.get<engine::Animator>()) animator->setTrigger(trigger);
}

std::vector<engine::SceneObject*> monsters() { return engine::current().findAllByTag("monster"); }

engine::SceneObject* lowestMonster() {
  const std::vector<engine::SceneObject*> all = monsters();
  const auto lowest = std::min_element(
      all.begin(), all.end(), [](auto* a, auto* b) { return placeOf(*a).y < placeOf(*b).y; });
  return lowest == all.end() ? nullptr : *lowest;
}

// The puzzle of the day ends at its boss's chest, and an endless run not at all.
bool isLastOfTheRun() {
  const Profile& profile = *Profile::singleton();
  return profile.activeRunType() != E_RunType::DailyPuzzle &&
         profile.currentWorldIndex() == Profile::worldCount - 1 &&
         profile.mapState()->isCurrentRoomOfBossVariety(profile.currentWorldIndex()) &&
         !RuleMan::singleton()->anyActiveRule([](auto& rule) { return rule.endlessModeOn; });
}

}  // namespace

engine::Ref<BoardProgress> BoardProgress::_singleton;

void BoardProgress::describe(engine::Describe<BoardProgress>& type) {
  using Self = BoardProgress;
  type.base<engine::Component>()
      .required("choices", &Self::_choices)
      .required("launcher", &Self::_launcher)
      .required("platform", &Self::_platform)
      .method("fall", &Self::fall)
      .method("beatLastMonster", &Self::beatLastMonster)
      .method("loseAllHealth", &Self::loseAllHealth);
}

void BoardProgress::onCreated() {
  _singleton = this;
  withdraw();
}

void BoardProgress::onEnabled() {
  using Self = BoardProgress;
  _events.join<&Self::offer>(E_GameEvent::EGE_RoundBeginning, this);
  _events.join<&Self::onHeroLaunchCompleted>(E_GameEvent::EGE_HeroLaunchCompleted, this);
  _events.join<&Self::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
  _events.join<&Self::onExitsRequested>(E_GameEvent::EGE_ExitsRequested, this);
  _events.join<&Self::withdraw>(E_UIEvent::WallsExitRequested, this);
}

// Choosing

void BoardProgress::offer() {
  if (_isExitShot) return;
  _choices->object().setActive(true);
  _choices->select(_choices->object().getInChildren<engine::Widget>());
}

void BoardProgress::takeShot(Ending ending) {
  withdraw();
  _ending = ending;
  _launcher->launchBall();
}

void BoardProgress::fall() { takeShot(&BoardProgress::reachFloor); }
void BoardProgress::beatLastMonster() { takeShot(&BoardProgress::reachLastMonster); }
void BoardProgress::loseAllHealth() { takeShot(&BoardProgress::reachWrongMonster); }

void BoardProgress::leaveBy(ExitCollisionHandler& exit) {
  _exit = &exit;
  takeShot(&BoardProgress::reachExit);
}

// Showing

engine::Routine BoardProgress::reachFloor() {
  co_await bounce(floorHeight);
  co_await fly({placeOf(hero()).x, floorHeight}, 4);
  fire(E_ApplicationEvent::EAE_ResolvingSpikeOrCushion);
  const HeroState& state = *ObjectMan::getHeroState();
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_HeroReachedFloor,
      HeroReachedFloorData{.heroPosition = hero().worldPosition(), .heroHealth = state.health()});
  co_await fly({0, aboveStage}, 0);
  fire(E_ApplicationEvent::EAE_DoneResolvingSpikesOrCushion);
  fire(E_ApplicationEvent::EAE_GameRoundCompleted);
}

engine::Routine BoardProgress::reachLastMonster() {
  engine::SceneObject* last = lowestMonster();
  if (last) {
    co_await bounce(placeOf(*last).y);
    co_await fly(placeOf(*last), 8);
  }
  for (engine::SceneObject* monster : monsters()) tell(*monster, "Leave");
  if (isLastOfTheRun()) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_VictoryTriggered);
    co_return fire(E_ApplicationEvent::EAE_VictoryTriggered);
  }
  fire(E_ApplicationEvent::EAE_LastPegDefeated);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinalMonsterDefeated);
}

engine::Routine BoardProgress::reachWrongMonster() {
  engine::SceneObject* monster = lowestMonster();
  if (monster) {
    co_await bounce(placeOf(*monster).y);
    co_await fly(placeOf(*monster), 8);
    tell(*monster, "Hit");
  }
  HeroState& state = *ObjectMan::getHeroState();
  BoardActor& actor = *ObjectMan::getHeroActor();
  actor.modifyHealth(E_HealthModificationReason::Impact, &actor, &actor, &actor, -state.health(),
                     nullptr, E_DamageType::Physical);
  co_await fly({placeOf(hero()).x, -30}, 12);
  fire(E_ApplicationEvent::EAE_GameRoundCompleted);
}

engine::Routine BoardProgress::reachExit() {
  const engine::Vec2 door = placeOf(_exit->object());
  co_await bounce(door.y + 20);
  co_await fly(door, 6);
  hero().setActive(false);
  _exit->heroEntered();
}

engine::Routine BoardProgress::land() {
  const engine::Vec2 platform = placeOf(_platform->object());
  co_await bounce(platform.y + 20);
  co_await fly(platform + engine::Vec2(0, 3.7f), 10);
  _platform->land();
}

engine::Routine BoardProgress::bounce(float lowest) {
  engine::SceneObject* peg = nextPeg(lowest);
  while (peg) {
    co_await fly(placeOf(*peg) + engine::Vec2(0, 4), 5);
    tell(*peg, "Hit");
    peg = nextPeg(lowest);
  }
}

engine::SceneObject* BoardProgress::nextPeg(float lowest) const {
  const engine::Vec2 from = placeOf(hero());
  std::vector<engine::SceneObject*> reachable = engine::current().findAllByTag("peg");
  std::erase_if(reachable, [&](const engine::SceneObject* peg) {
    const engine::Vec2 way = placeOf(*peg) - from;
    return way.y > -stepDown / 3 || way.y < -stepDown || std::abs(way.x) > stepAside ||
           placeOf(*peg).y < lowest + 4;
  });
  if (reachable.empty()) return nullptr;
  return reachable[engine::services().random.range(0, static_cast<int>(reachable.size()))];
}

// On an arc that rises so far above the straight way, rolling as a ball does.
engine::Routine BoardProgress::fly(engine::Vec2 to, float height) {
  const engine::Vec2 from = placeOf(hero());
  const float angle = hero().angle();
  const float duration = glm::distance(from, to) / flightSpeed + height / 40;
  float time = 0;
  while (time < duration) {
    co_await engine::nextFrame();
    time += SimulationTime::getDeltaSimulationTime(engine::services().clock.frameTime());
    const float part = std::min(1.0f, time / duration);
    const engine::Vec2 arc(0, 4 * height * part * (1 - part));
    hero().setWorldPosition(engine::Vec3(glm::mix(from, to, part) + arc, 0));
    hero().setAngle(angle + (from.x - to.x) * 8 * part);
  }
}

}  // namespace N_game
