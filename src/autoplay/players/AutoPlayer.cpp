#include "autoplay/players/AutoPlayer.h"

#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "autoplay/players/PlayerWits.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/doors/ExitCollisionHandler.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "monsters/bosses/EyeEntries.h"
#include "physics/preview/SimVisualizer.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "run/challenges/ChallengeMan.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

using engine::Key;
using engine::Vec3;

constexpr int framesToTurn = 8;       // frames until the ballista has followed the mouse
constexpr int framesToForesee = 14;   // frames until the dots of the flight stand
constexpr int framesToLaunch = 12;    // frames until the bow has let the hero go
constexpr float stepInFlight = 3;     // units that the hero flies in a frame, roughly
constexpr float slowestStep = 0.02f;  // units a frame: a monster that is slower counts as standing
constexpr std::size_t shotsToThinkOf = 12;
constexpr std::size_t shotsToThinkOfInAHurry = 6;
constexpr float nearby = 22;     // units: a monster within them is worth a skill in flight
constexpr float aJarHeals = 12;  // health: who lacks less needs no jar
// Height at which a falling hero uses a skill that saves the shot.
constexpr float aboutToLand = 30;
// A shot that is worth as much (see worthOf) deserves a skill, too.
constexpr float goodLine = 2.6f;
constexpr float toRisk = 0.35f;  // of the whole health: with less, no skill is spent before a shot
// Of the whole health: it stays when skills cost health instead of mana.
constexpr float toKeep = 0.6f;
constexpr Key skillKeys[] = {Key::Q, Key::E};

bool isIn(const auto& test) {
  const auto* application = ApplicationStateMachine::singleton();
  return application && test(application->states());
}
bool isAtDoors() {
  return isIn(
      [](const auto& states) { return states.template isStateTypeActive<StatePresentExits>(); });
}

float healthLeft() {
  const HeroState& hero = *ObjectMan::getHeroState();
  return hero.health() / std::max(1.0f, hero.maxHealth());
}
float manaLeft() {
  const HeroState& hero = *ObjectMan::getHeroState();
  return hero.mana() / std::max(1.0f, hero.maxMana());
}

bool isRequired(const PegState& peg) { return peg.isDefeatRequiredToExit(); }

std::vector<const PegState*> pegsWhere(const auto& isWanted) {
  std::vector<const PegState*> found;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->health() > 0 && isWanted(*peg)) found.push_back(peg);
  }
  return found;
}

bool isAffordable(const AbilityInstance& skill) {
  const HeroState& hero = *ObjectMan::getHeroState();
  const auto cost = static_cast<float>(skill.calculateCost());
  if (!skill.shouldUseHealthInsteadOfMana()) return hero.mana() >= cost;
  return hero.health() - cost >= hero.maxHealth() * toKeep;
}

// What heals the hero heals them, too.
bool doMonstersDrinkAlong() {
  const auto isOfHealth = [](const Trigger& trigger) {
    return trigger.boardEvent == E_BoardEvent::ActorHealthModified;
  };
  return RuleMan::any([&](const RuleDefinition& rule) {
    return std::ranges::any_of(rule.monsterStartingTriggerBlock.triggers, isOfHealth);
  });
}

bool isAmong(const auto& known, const auto* one) {
  return std::ranges::find(known, one) != known.end();
}

// Some pegs protect a boss or an elite, and have to go first.
bool guardsBoss(const PegState& peg) {
  const ContextEntry* mirror = peg.boardActor()->findContextEntry("IS_WHOLE");
  if (mirror) return mirror->getBoolValue();
  return isAmong(PlayerWits::ofThisGame().guardsOfBosses, peg.definition()) &&
         !EyeEntries::isShut(*peg.boardActor());
}

bool canBeHurt(const PegState& peg) { return peg.getStatValue(Stat::E_Type::Invulnerability) <= 0; }

// Nothing hurts this monster for the whole shot. One that is only shut, such as a Jack-in-the-Box,
// is still worth a bump.
bool isUntouchable(const PegState& peg) {
  return BuffMan::hasBuffApplied(peg.boardActor(), BuffDefinition::E_Type::Invulnerable);
}

// The monsters that must fall and can be hurt now, and the pegs that have to go before others.
std::vector<const PegState*> monstersLeft() {
  const std::vector<const PegState*> found = pegsWhere(
      [&](const PegState& peg) { return (isRequired(peg) && canBeHurt(peg)) || guardsBoss(peg); });
  return found.empty() ? pegsWhere(isRequired) : found;
}

bool isDaredToDoWithoutSkills() {
  const auto& dares = ChallengeMan::singleton()->challengeInstances();
  return std::ranges::any_of(dares, [](const auto& dare) {
    return !dare->isCompleted() &&
           isAmong(PlayerWits::ofThisGame().daresWithoutSkills, &dare->challenge());
  });
}

}  // namespace

void AutoPlayer::frame() {
  if (_held && --_holdFor <= 0) {
    _hands.release(*_held);
    _held.reset();
  }
  const HeroBase* hero = ObjectMan::isInitialized() ? ObjectMan::getHeroBase() : nullptr;
  if (hero && hero->isActive()) {
    _shots.clear();
    if (SimulationTime::getSimulationSpeed() == 0) {  // something is offered in mid-air
      if (--_wait <= 0) goOn();
      return;
    }
    _steps = 0;
    return useSkills(true);
  }
  if (--_wait > 0) return;
  if (isReadyToShoot()) return aim();
  goOn();
}

bool AutoPlayer::isReadyToShoot() {
  const HeroModel* model = ObjectMan::isInitialized() ? ObjectMan::getHeroModel() : nullptr;
  return model && model->isInBallista() && isIn([](const auto& states) {
           return states.template isStateTypeActive<StatePlaying>() ||
                  states.template isStateTypeActive<StatePresentExits>();
         });
}

// --- Aiming

void AutoPlayer::aim() {
  if (_shots.empty()) {
    if (isAtDoors()) {
      thinkOfDoors();
    } else {
      thinkOfShots();
    }
    _next = 0;
    pointAt(_shots.front().point);
    _wait = _shots.size() > 1 ? framesToForesee : framesToTurn;
    return;
  }
  if (_next < _shots.size() && _shots.size() > 1) {
    _shots[_next].worth += worthOfPreview() + _random.unit() * static_cast<float>(_shotsInVain);
    if (++_next < _shots.size()) {
      pointAt(_shots[_next].point);
      _wait = framesToForesee;
      return;
    }
    const auto best = std::max_element(_shots.begin(), _shots.end(),
                                       [](auto& a, auto& b) { return a.worth < b.worth; });
    _shots = {*best};
    pointAt(_shots.front().point);
    if (const PegState* target = ObjectMan::getPeg(_shots.front().target)) {
      _shots.front().seen = target->object().worldPosition();
    }
    _wait = framesToTurn;
    return;
  }
  if (leads(_shots.front())) return;
  useSkills(false);
  _hands.tap(Key::Space);
  _shots.clear();
  _wait = 45;  // by then the hero flies, or something else has taken the key
}

// A monster that moves will be somewhere else when the hero arrives: aims ahead of it.
bool AutoPlayer::leads(Shot& shot) {
  const std::optional<Vec3> seen = std::exchange(shot.seen, std::nullopt);
  const PegState* target = ObjectMan::getPeg(shot.target);
  if (!seen || !target) return false;
  const Vec3 place = target->object().worldPosition();
  const Vec3 step = (place - *seen) / static_cast<float>(framesToTurn);
  if (glm::length(step) < slowestStep) return false;
  const float way = glm::distance(place, ObjectMan::getHeroBase()->object().worldPosition());
  pointAt(place + step * (framesToTurn + framesToLaunch + way / stepInFlight));
  _wait = framesToTurn;
  return true;
}

// Counts shots in a row that hurt nobody. The more there were, the more the next one is left to
// chance: where nothing moves, the same shot would fail for ever.
void AutoPlayer::countShotsInVain(const std::vector<const PegState*>& monsters) {
  float health = 0;
  for (const PegState* monster : monsters) health += monster->health();
  const bool isAsBefore = std::exchange(_healthOfMonsters, health) == health;
  _shotsInVain = isAsBefore ? _shotsInVain + 1 : 0;
}

void AutoPlayer::thinkOfShots() {
  std::vector<const PegState*> monsters = monstersLeft();
  countShotsInVain(monsters);
  const auto pick = [&] {
    if (monsters.empty()) return Shot{somewhere()};
    const int index = _random.range(0, static_cast<int>(monsters.size()));
    const Vec3 place = monsters[index]->object().worldPosition();
    return Shot{.point = place + Vec3(_random.range(-4.0f, 4.0f), _random.range(0.0f, 4.0f), 0),
                .target = monsters[index]->index()};
  };
  if (_care == E_Care::Blind) {
    _shots = {{somewhere()}};
    return;
  }
  if (!isCareful()) {
    _shots = {_random.unit() < 0.6f ? pick() : Shot{somewhere()}};
    return;
  }
  for (const PegState* jar : pegsWhere([](const PegState& peg) { return worthOfJar(peg) > 1; })) {
    _shots.push_back({jar->object().worldPosition()});
  }
  const bool isInAHurry = RuleMan::smallest(&RuleDefinition::quickShotThreshold) > 0;
  while (_shots.size() < (isInAHurry ? shotsToThinkOfInAHurry : shotsToThinkOf)) {
    _shots.push_back(_shots.size() % 4 == 3 ? Shot{somewhere()} : pick());
  }
}

void AutoPlayer::thinkOfDoors() {
  for (const auto* door : engine::current().findAll<ExitCollisionHandler>()) {
    const Vec3 place = door->object().worldPosition();
    const MapRoom::E_Exit exit = place.x < -10  ? MapRoom::E_Exit::Left
                                 : place.x > 10 ? MapRoom::E_Exit::Right
                                                : MapRoom::E_Exit::Middle;
    _shots.push_back({place, isCareful() ? worthOfDoor(exit) : _random.unit()});
  }
  if (_shots.empty()) _shots.push_back({somewhere()});
  const auto best = std::max_element(_shots.begin(), _shots.end(),
                                     [](auto& a, auto& b) { return a.worth < b.worth; });
  _shots = {*best};
}

float AutoPlayer::worthOfDoor(MapRoom::E_Exit exit) const {
  const MapState& map = *Profile::singleton()->mapState();
  const engine::Vec2 place = map.currentRoom()->getDestinationFor(exit);
  const MapRoom* room = map.map().getRoomFor(place);
  if (!room || !room->specialRoomDef) return 0;
  const bool isFight = room->specialRoomDef->roomType == E_SpecialRoomType::Elite ||
                       room->specialRoomDef->roomType == E_SpecialRoomType::Chaos;
  if (isFight) return healthLeft() > 0.6f ? 1.5f : -1.0f;
  return 1;
}

// What the hero would meet first, and whom it would bounce toward.
float AutoPlayer::worthOfPreview() const {
  for (const auto* preview : engine::current().findAll<SimVisualizer>()) {
    const auto& flight = preview->SD(SimVisualizer::E_SimDataType::Online);
    const EnginePhysicsObject* met = preview->whatIsMet();
    const PegState* peg = met ? met->object().getInParents<PegState>() : nullptr;
    if (!peg || flight.lastDot < 1) continue;
    const float onTheWay = worthOfSprouts({flight.dataPoints.data(), std::size_t(flight.lastDot)});
    const Vec3& there = flight.dataPoints[flight.lastDot];
    const Vec3 way = glm::normalize(there - flight.dataPoints[flight.lastDot - 1]);
    const Vec3 wayOn = peg->isMonster() ? glm::normalize(there - peg->object().worldPosition())
                                        : glm::reflect(way, flight.end->normal);
    // An umbrella's canopy or a scarecrow's broom takes the bump for it.
    const bool isCovered = met->object().getInParents<BoardActor>() != peg->boardActor();
    return onTheWay + (isCovered ? 0 : worthOf(*peg)) + worthOfBounce(*peg, wayOn);
  }
  return 0;
}

// A dryad's garden gives to her when she flies through it.
float AutoPlayer::worthOfSprouts(std::span<const Vec3> flight) {
  constexpr float reach = 4, worth = 0.4f;
  float sum = 0;
  for (const BoardActor* actor : engine::current().findAll<BoardActor>()) {
    if (actor->tag() != E_ActorTag::Sprout) continue;
    const Vec3 place = actor->object().worldPosition();
    const bool isMet = std::ranges::any_of(
        flight, [&](const Vec3& dot) { return glm::distance(dot, place) < reach; });
    if (isMet) sum += worth;
  }
  return sum;
}

float AutoPlayer::worthOfBounce(const PegState& from, const Vec3& way) {
  float worth = 0;
  const auto isWorthIt = [](const PegState& peg) {
    return peg.isDefeatRequiredToExit() || guardsBoss(peg);
  };
  for (const PegState* monster : pegsWhere(isWorthIt)) {
    const Vec3 there = monster->object().worldPosition() - from.object().worldPosition();
    const float along = glm::dot(there, way);
    const bool isOnTheWay = along > 0 && glm::length(there - way * along) < 8;
    if (monster != &from && isOnTheWay) worth += std::max(0.0f, 1 - along / 60);
  }
  return worth;
}

float AutoPlayer::worthOf(const PegState& peg) {
  const float height = peg.object().worldPosition().y / 100;  // more is below it
  if (peg.health() <= 0) return 0;
  if (guardsBoss(peg)) return 2 + height;
  const bool isElite = peg.definition()->size == E_PegSize::ExtraLarge;
  if ((isElite && !canBeHurt(peg)) || isUntouchable(peg)) return height;  // others come first
  if (peg.isDefeatRequiredToExit()) {
    const bool falls = peg.health() <= 12;
    const float endsIt = peg.isBoss() ? 1 : 0;              // the other monsters may fall with it
    const bool isLast = pegsWhere(isRequired).size() == 1;  // it must be hit at any cost
    return 2 + height + (falls ? 0.5f : 0) + endsIt - (isLast ? 0 : costOfBump(peg));
  }
  return worthOfJar(peg) + height;
}

float AutoPlayer::costOfBump(const PegState& peg) {
  constexpr float painful = 17;
  constexpr float deadly = 2;  // no better than a peg
  const float attack = peg.getStatValue(Stat::E_Type::AttackPower);
  if (attack * 3 > ObjectMan::getHeroState()->maxHealth()) return deadly;
  return std::min(1.0f, attack / painful);
}

// Jars are worth most when the hero lacks what is in them.
float AutoPlayer::worthOfJar(const PegState& peg) {
  const HeroState& hero = *ObjectMan::getHeroState();
  const PlayerWits& wits = PlayerWits::ofThisGame();
  if (isAmong(wits.healing, peg.definition())) {
    const bool isHurt = hero.maxHealth() - hero.health() >= aJarHeals;
    return isHurt && !doMonstersDrinkAlong() ? 4 : 0;
  }
  if (isAmong(wits.refreshing, peg.definition())) return manaLeft() < 0.6f ? 2 : 0;
  return 1;
}

Vec3 AutoPlayer::somewhere() {
  return {_random.range(-55.0f, 55.0f), _random.range(30.0f, 85.0f), 0};
}

void AutoPlayer::pointAt(const Vec3& place) {
  if (const engine::Camera* camera = engine::Camera::main()) {
    _hands.moveMouse(camera->toPixels(place));
  }
}

// --- Skills

void AutoPlayer::useSkills(bool isFlying) {
  if (_held || (isCareful() && isDaredToDoWithoutSkills())) return;
  for (int slot = 0; slot < HeroState::ABILITY_COUNT; ++slot) {
    const AbilityInstance* skill = ObjectMan::getHeroState()->getAbility(slot);
    if (!skill || !wants(*skill, isFlying)) continue;
    const auto* target =
        ObjectMan::getNearestMonsterPeg(ObjectMan::getHeroBase()->object().worldPosition());
    // In the ballista the mouse aims the shot already.
    if (isFlying) {
      pointAt(isCareful() && target ? target->object().worldPosition() : somewhere());
    }
    _hands.press(skillKeys[slot]);
    _held = skillKeys[slot];
    _holdFor = skill->definition()->shouldDeactivateOnRelease ? 20 : 2;
    return;
  }
}

bool AutoPlayer::wants(const AbilityInstance& skill, bool isFlying) {
  const bool needsFlight =
      skill.definition()->activationWindow == Ability::E_ActivationWindow::Falling;
  if (needsFlight != isFlying || skill.state() != AbilityInstance::E_State::ES_Inactive)
    return false;
  if (!isCareful()) return happens(isFlying ? 0.5f : 20);
  if (!isAffordable(skill)) return false;
  if (!isFlying) return _shots.front().worth >= goodLine && healthLeft() >= toRisk;
  const HeroBase& flying = *ObjectMan::getHeroBase();
  const Vec3 here = flying.object().worldPosition();
  if (isAmong(PlayerWits::ofThisGame().skillsThatSaveAShot, skill.definition())) {
    return here.y < aboutToLand && flying.physics()->getLinearVelocity().y < 0;
  }
  const auto monsters = monstersLeft();
  return happens(10) && std::any_of(monsters.begin(), monsters.end(), [&](const PegState* monster) {
           return glm::distance(monster->object().worldPosition(), here) < nearby;
         });
}

// --- Menus

// Says "go on". Where that changes nothing, it tries whatever else there is to press. Never in the
// same rhythm: that could fire every shot of a fight before it is aimed, each like the last.
void AutoPlayer::goOn() {
  if (isCareful() && _finds.wouldRatherLeaveIt()) {
    _hands.tap(Key::Backspace);
    _wait = _random.range(16, 25);
    return;
  }
  static constexpr Key others[] = {Key::Enter, Key::Right, Key::Q, Key::Down, Key::E, Key::Left};
  const bool isBored = ++_steps % 4 == 0 && (!isCareful() || _steps > 12);
  _hands.tap(isBored ? others[_random.range(0, static_cast<int>(std::size(others)))] : Key::Space);
  _wait = _random.range(16, 25);
}

}  // namespace N_game
