#include "autoplay/RunWatcher.h"

#include "app/QualifiedName.h"
#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/board/StatePresentExits.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/Standing.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemInstance.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {
namespace {

using engine::Vec3;

// Far more than anything takes
constexpr double longestFlight = 60;         // seconds, or since the last skill that keeps it up
constexpr int longestFight = 80;             // shots on one board
constexpr int longFight = 20;                // shots: then the report says who is left
constexpr double longestWait = 120;          // seconds between two shots
constexpr double longestRun = 4 * 60 * 60;   // seconds
constexpr std::size_t growthAllowed = 1500;  // components; a hero carries more and more
constexpr std::size_t mistakesToTell = 5;    // of a run

bool isAmongDoors() {
  return ApplicationStateMachine::singleton()->states().isStateTypeActive<StatePresentExits>();
}

std::size_t sizeOf(const engine::SceneObject& object) {
  return object.getAllInChildren<engine::Component>(true).size();
}

std::string nameOf(const ActorHealthModifiedData& change) {
  const BoardActor* source = change.source.get();
  if (source && source->peg()) return source->peg()->definitionId();
  if (source && !source->hero()) return source->object().name();
  return engine::enumName(change.reason);
}

// "Peg 12 43": as content places it
std::string describe(const std::string& name, const Vec3& place) {
  return name + " " + std::to_string(static_cast<int>(std::round(place.x))) + " " +
         std::to_string(static_cast<int>(std::round(place.y)));
}

// The monsters that must still fall, each with its health and its buffs
std::string whoIsLeft() {
  std::string text;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (!stands(*peg)) continue;
    text += describe(peg->definitionId(), peg->object().worldPosition()) + " has " +
            std::to_string(std::lround(peg->health())) + " under " +
            BuffMan::describeBuffsForTarget(peg->boardActor());
  }
  return text;
}

std::string neighboursOf(const Vec3& hero) {
  std::vector<std::pair<float, std::string>> near;
  for (const PegState* peg : ObjectMan::getPegs()) {
    const Vec3 place = peg->object().worldPosition();
    near.push_back(
        {glm::distance(hero, place) - peg->getRadius(), describe(peg->definitionId(), place)});
  }
  near.push_back({60 - std::abs(hero.x), "the wall"});
  std::sort(near.begin(), near.end());
  std::string text = describe("at", hero);
  for (std::size_t i = 0; i < near.size() && i < 2; ++i) {
    text += (i ? " and " : " by ") + near[i].second;
  }
  return text;
}

}  // namespace

RunWatcher::RunWatcher() {
  using Event = E_GameEvent;
  _events.join<&RunWatcher::onBoardStart>(Event::EGE_BoardStart, this);
  _events.join<&RunWatcher::onFinaleStarted>(Event::EGE_FinaleStarted, this);
  _events.join<&RunWatcher::onHeroLaunchStarted>(Event::EGE_HeroLaunchStarted, this);
  _events.join<&RunWatcher::onHeroReachedExit>(Event::EGE_HeroReachedExit, this);
  _events.join<&RunWatcher::onRoundBeginning>(Event::EGE_RoundBeginning, this);
  _events.join<&RunWatcher::onHealthModified>(Event::EGE_ActorHealthModified, this);
  _events.join<&RunWatcher::onAbilityUsed>(Event::EGE_AbilityUsed, this);
  _events.join<&RunWatcher::onHeroStuck>(Event::EGE_HeroStuckBoostTriggered, this);
  _events.join<&RunWatcher::onRunFinished>(Event::EGE_DEMO_PlayerInfoSubmitted, this);
  _logListener = engine::log().addListener([this](const engine::LogMessage& message) {
    if (message.kind != engine::LogKind::Info) complain(message.text);
  });
}

RunWatcher::~RunWatcher() { engine::log().removeListener(_logListener); }

RunReport RunWatcher::take() { return std::move(_run); }

void RunWatcher::complain(std::string mistake) {
  std::replace(mistake.begin(), mistake.end(), '\n', ' ');
  if (_run.mistakes.size() < mistakesToTell) _run.mistakes.push_back(place() + ": " + mistake);
}

std::string RunWatcher::place() const {
  return _run.boards.empty() ? "before the first board" : _run.boards.back().scene;
}

std::string RunWatcher::moment() const {
  if (_run.boards.empty()) return place();
  return place() + ", shot " + std::to_string(_run.boards.back().rounds) + ", " +
         std::to_string(_flight).substr(0, 4) + " s into its flight";
}

// --- Each frame

void RunWatcher::frame() {
  const double time = engine::services().clock.frameTime();
  _run.seconds += time;
  _sinceShot += time;
  noteWait(time);
  watchFlight();
  if (_isStuck) return;
  _isStuck = _sinceShot > longestWait || _run.seconds > longestRun;
  if (_isStuck) complain("the run gets no further");
}

// Adds up what the player waits for between two boards: talks, news, shows and so on.
void RunWatcher::noteWait(double time) {
  if (_doorReachedAt <= 0) return;
  constexpr std::pair<Menu, const char*> shows[] = {{Menu::Talk, "a talk"},
                                                    {Menu::News, "news"},
                                                    {Menu::Show, "a show"},
                                                    {Menu::Entrance, "an entrance"}};
  const auto show =
      std::ranges::find_if(shows, [](auto one) { return OpenMenus::isAny(one.first); });
  const N_application::State& state =
      *ApplicationStateMachine::singleton()->states().activeStates().back();
  std::string name = N_application::qualifiedName(typeid(state));
  name.erase(0, name.rfind('.') + 1);
  RunReport::add(_waits, show == std::end(shows) ? name : name + " with " + show->second, time);
}

void RunWatcher::watchFlight() {
  const HeroBase* hero = ObjectMan::getHeroBase();
  if (!hero || !hero->isActive()) return noteFlight();
  const double time = engine::services().clock.frameTime();
  _flight += time;
  _sinceShot = 0;
  _isToDoor = isAmongDoors();
  if (!_isToDoor && !_run.boards.empty()) _run.boards.back().flight += time;
  if (_flight - _lastSkillAt > longestFlight) {
    const Vec3 speed = hero->physics()->getLinearVelocity();
    complain("a shot doesn't end, " + neighboursOf(hero->object().worldPosition()) +
             describe(", speed", speed) + ", time " +
             std::to_string(SimulationTime::getDeltaSimulationTime(1)) + " by " +
             SimulationTime::slowedBy() + ", under " +
             BuffMan::describeBuffsForTarget(ObjectMan::getHeroActor()));
    _isStuck = true;
  }
  const Vec3 place = hero->object().worldPosition();
  const bool isOutside = std::abs(place.x) > 62 || place.y < -10 || place.y > 200;
  if (isOutside && !_wasOutside) complain(describe("the hero is outside the walls", place));
  _wasOutside = isOutside;
}

void RunWatcher::noteFlight() {
  const double seconds = std::exchange(_flight, 0);
  _lastSkillAt = 0;
  if (seconds <= 0 || _run.boards.empty()) return;
  RunReport::Board& board = _run.boards.back();
  if (_isToDoor) {
    board.toDoor += seconds;
  } else {
    board.flights.push_back(seconds);
  }
}

// --- What the game tells

void RunWatcher::onBoardStart() {
  const Profile& profile = *Profile::singleton();
  _run.boards.push_back({.scene = profile.lastBoardID(),
                         .room = profile.lastNodeId(),
                         .world = profile.currentWorldIndex(),
                         .floor = profile.getCurrentLevelIndex(),
                         .isBoss = profile.isInBossRoom()});
  _objectsAtFirstShot = 0;
  _hasWonBoard = false;
  countObjects();
}

// Whatever outlives its board is there for the whole run, and must not become more and more.
void RunWatcher::countObjects() {
  std::size_t count = 0;
  for (const auto& root : _roots) count += root ? sizeOf(*root) : 0;
  if (_objectsThatStay == 0) _objectsThatStay = count;
  if (count > _objectsThatStay + growthAllowed) {
    complain("objects stay behind: " + std::to_string(count) + " by now");
    _objectsThatStay = count;
  }
  _roots.clear();
  for (engine::SceneObject* root : engine::current().roots()) _roots.emplace_back(root);
}

void RunWatcher::onHeroLaunchStarted() {
  if (isAmongDoors() || _run.boards.empty()) return;
  noteWhatIsCarried();
  RunReport::Board& board = _run.boards.back();
  ++board.rounds;
  if (board.rounds == longFight) board.longestLeft = whoIsLeft();
  if (board.rounds == longestFight) complain("nobody wins, " + whoIsLeft());
  std::size_t count = 0;
  for (const engine::SceneObject* root : engine::current().roots()) count += sizeOf(*root);
  if (_objectsAtFirstShot == 0) _objectsAtFirstShot = count;
  if (count > _objectsAtFirstShot + growthAllowed) {
    complain("the board fills up: " + std::to_string(count) + " components, " +
             std::to_string(_objectsAtFirstShot) + " at its first shot");
    _objectsAtFirstShot = count;
  }
}

void RunWatcher::onRoundBeginning() {
  const double doorReachedAt = std::exchange(_doorReachedAt, 0);
  const std::size_t count = _run.boards.size();
  if (doorReachedAt > 0 && count > 1) {
    _run.boards[count - 2].untilNext = _run.seconds - doorReachedAt;
    _run.boards[count - 2].waits = std::move(_waits);
  }
  _waits.clear();
}

void RunWatcher::noteWhatIsCarried() {
  const auto note = [&](const std::string& kind, const engine::Asset* thing) {
    const std::string text = kind + " " + thing->name();
    if (std::ranges::find(_run.carried, text) == _run.carried.end()) _run.carried.push_back(text);
  };
  const HeroState& hero = *ObjectMan::getHeroState();
  if (const ItemInstance* armor = hero.getCurrentArmor()) note("armor", armor->definition());
  if (const ItemInstance* weapon = hero.getCurrentWeapon()) note("weapon", weapon->definition());
  for (const auto& trinket : hero.getTrinkets()) note("trinket", trinket->definition());
  for (int slot = 0; slot < HeroState::ABILITY_COUNT; ++slot) {
    const AbilityInstance* skill = hero.getAbility(slot);
    if (skill && !skill->definition()->isEmptySlot()) note("skill", skill->definition());
  }
  for (int relic = 0; relic < static_cast<int>(E_Relic::COUNT); ++relic) {
    if (!Profile::singleton()->isRelicActive(static_cast<E_Relic>(relic))) continue;
    note("relic", GameParams::getRelicDefinition(static_cast<E_Relic>(relic)));
  }
}

void RunWatcher::onHealthModified(const ActorHealthModifiedData& change) {
  if (!change.target || !change.target->hero()) return;
  // A full hero gains nothing.
  const float before = change.prevHealthPercent / 100 * ObjectMan::getHeroState()->maxHealth();
  const float gained = change.finalHealth - before;
  if (change.reason != E_HealthModificationReason::GameInit && std::abs(gained) > 0.5f) {
    RunReport::add(gained < 0 ? _run.losses : _run.gains, nameOf(change), std::abs(gained));
  }
  if (change.finalHealth <= 0 && change.prevHealthPercent > 0) _run.felledBy = nameOf(change);
  if (_run.boards.empty()) return;
  if (gained < 0) {
    RunReport::add(_run.boards.back().costs, engine::enumName(change.reason), -gained);
  }
  double& least = _run.boards.back().leastHealth;
  least = std::min<double>(least, change.finalHealthPercent / 100);
}

void RunWatcher::onAbilityUsed(const AbilityUsedData& use) {
  if (!use.user || !use.user->hero()) return;
  ++_run.skillsUsed;
  _lastSkillAt = _flight;
}

void RunWatcher::onHeroStuck() {
  if (_run.boards.empty() || isAmongDoors()) return;
  _run.boards.back().boosts.push_back(
      neighboursOf(ObjectMan::getHeroBase()->object().worldPosition()));
}

void RunWatcher::onRunFinished(const PlayerInfoSnapshot& run) {
  _run.isWon = run.isVictory;
  _run.gold = run.score;
  _run.level = ObjectMan::getHeroState()->level() + 1;
}

}  // namespace N_game
