/*
 * Keeps track of what is on the board and answers questions about it through static calls on one
 * shared instance. Without that instance, registering does nothing and lookups give null, 0 or -1.
 * Pegs lie in a vector that is searched by peg index, and places left by removed pegs are filled
 * again. While the pegs are locked, arrivals and departures wait in two lists, which unlockPegs
 * works off, so callers can walk the pegs meanwhile. The random lookups all narrow the pegs down
 * with a filter, draw an index and then fetch the peg by it.
 */
#include "board/ObjectMan.h"

#include <limits>

#include "app/ListEx.h"
#include "app/random/ERandom.h"
#include "board/BoardActor.h"
#include "board/pegs/Standing.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "hud/cards/UIEnemyModel.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

// Marks a place without a peg. It equals the -1 by which getRandomPegIndex says that nothing
// passed, so no real peg may have this index.
constexpr int vacated = -1;

// Health alone is not enough: a peg that cannot be damaged does not count as alive.
bool isAlive(const PegState& peg) { return peg.isDamageable() && peg.health() > 0; }

bool canBeTouched(const PegState& peg) {
  const auto* body = peg.object().getInChildren<EnginePhysicsObject>();
  return body && body->isColliderEnabled();
}

}  // namespace

// --- Single things

void ObjectMan::registerHero(HeroBase* hero) {
  if (_singleton) _singleton->_hero = hero;
}
void ObjectMan::registerHeroActor(BoardActor* actor) {
  if (_singleton) _singleton->_heroActor = actor;
}
void ObjectMan::registerHeroModel(HeroModel* model) {
  if (_singleton) _singleton->_heroModel = model;
}
void ObjectMan::registerCushion(engine::SceneObject* cushion) {
  if (_singleton) _singleton->_cushion = cushion;
}
void ObjectMan::registerUIHero(engine::SceneObject* hero) {
  if (_singleton) _singleton->_uiHero = hero;
}

HeroBase* ObjectMan::getHeroBase() { return _singleton ? _singleton->_hero.get() : nullptr; }
// The hero can be registered before it has a state; callers get null until then.
HeroState* ObjectMan::getHeroState() {
  HeroBase* hero = getHeroBase();
  return hero && hero->hasState() ? &hero->state() : nullptr;
}
BoardActor* ObjectMan::getHeroActor() {
  return _singleton ? _singleton->_heroActor.get() : nullptr;
}
HeroModel* ObjectMan::getHeroModel() { return _singleton ? _singleton->_heroModel.get() : nullptr; }
engine::SceneObject* ObjectMan::getCushion() {
  return _singleton ? _singleton->_cushion.get() : nullptr;
}
engine::SceneObject* ObjectMan::getUIHero() {
  return _singleton ? _singleton->_uiHero.get() : nullptr;
}

// Keeps at most one model for each peg definition: the newcomer replaces the older one. References
// to models that are gone are cleared out on the way.
void ObjectMan::registerUIEnemyModel(UIEnemyModel& model) {
  if (!_singleton) return;
  std::erase_if(_singleton->_uiEnemyModels, [&](const engine::Ref<UIEnemyModel>& known) {
    return !known || known->enemyPegDefinitionId() == model.enemyPegDefinitionId();
  });
  _singleton->_uiEnemyModels.emplace_back(&model);
}

UIEnemyModel* ObjectMan::getUIEnemyModel(const std::string& pegDefinitionId) {
  if (!_singleton) return nullptr;
  for (const engine::Ref<UIEnemyModel>& model : _singleton->_uiEnemyModels) {
    if (model && model->enemyPegDefinitionId() == pegDefinitionId) return model.get();
  }
  return nullptr;
}

// Counts the models that still exist; the list may hold empty references until the next
// registration.
int ObjectMan::getUIEnemyModelCount() {
  if (!_singleton) return 0;
  const auto& models = _singleton->_uiEnemyModels;
  return static_cast<int>(
      std::count_if(models.begin(), models.end(), [](const auto& model) { return bool(model); }));
}

// --- Pegs

void ObjectMan::registerPeg(int pegIndex, PegState& peg) {
  if (!_singleton) return;
  ObjectMan& self = *_singleton;
  // Until the lock ends, the new peg is not found by getPeg or getPegs.
  if (self._isPegMapLocked) return self._pendingPegRegistrations.push_back({pegIndex, &peg});
  // An index already known keeps its place and only changes its peg. This search must come before
  // a vacated place is used, or the same index could stand in the map twice.
  for (PegRegistration& known : self._pegMap) {
    if (known.pegIndex == pegIndex) return void(known.peg = &peg);
  }
  if (self._vacatedPlaces.empty()) return self._pegMap.push_back({pegIndex, &peg});
  // Fills the place vacated last. If 1 leaves the places 0, 1, 2 and 7 arrives, they read 0, 7, 2,
  // so the order of the map says nothing about the indexes.
  self._pegMap[self._vacatedPlaces.back()] = {pegIndex, &peg};
  self._vacatedPlaces.pop_back();
}

void ObjectMan::unregisterPeg(int pegIndex) {
  if (!_singleton) return;
  ObjectMan& self = *_singleton;
  if (self._isPegMapLocked) return self._pendingPegUnregistrations.push_back({pegIndex, nullptr});
  for (std::size_t place = 0; place < self._pegMap.size(); ++place) {
    if (self._pegMap[place].pegIndex != pegIndex) continue;
    // The place is emptied, not erased: erasing would shift the later pegs and make the numbers in
    // _vacatedPlaces point to the wrong ones.
    self._pegMap[place] = {vacated, nullptr};
    self._vacatedPlaces.push_back(place);
  }
}

// A flag, not a count: locking twice is the same as locking once, and the first unlockPegs opens
// the map.
void ObjectMan::lockPegs() {
  if (_singleton) _singleton->_isPegMapLocked = true;
}

void ObjectMan::unlockPegs() {
  if (!_singleton) return;
  // Has to come first, or the calls below would put everything straight back into the pending
  // lists.
  _singleton->_isPegMapLocked = false;
  // Arrivals are handled before departures, so a peg that came and went under the same lock ends
  // up gone. A peg that no longer exists by now is skipped.
  for (const auto& [index, peg] : std::exchange(_singleton->_pendingPegRegistrations, {})) {
    if (peg) registerPeg(index, *peg);
  }
  for (const auto& [index, peg] : std::exchange(_singleton->_pendingPegUnregistrations, {})) {
    unregisterPeg(index);
  }
}

// Walks the range instead of asking the vector for its size, which would include vacated places.
int ObjectMan::getPegCount() {
  const Pegs pegs = getPegs();
  return static_cast<int>(std::distance(pegs.begin(), pegs.end()));
}

PegState* ObjectMan::getPeg(int pegIndex) {
  if (!_singleton || pegIndex == vacated) return nullptr;
  for (const auto& [index, peg] : _singleton->_pegMap) {
    if (index == pegIndex) return peg.get();
  }
  return nullptr;
}

ObjectMan::Pegs ObjectMan::getPegs() {
  // Static, so that the range handed out without a board does not refer to a map that died with
  // this call.
  static const PegMap none;
  return Pegs(_singleton ? _singleton->_pegMap : none);
}

void ObjectMan::reset() {
  if (!_singleton) return;
  _singleton->_pegMap.clear();
  // Must be cleared together with the map: an old place number would point past the end of the
  // emptied vector at the next registration.
  _singleton->_vacatedPlaces.clear();
  _singleton->_uiEnemyModels.clear();
}

// --- Questions about pegs

bool ObjectMan::hasActivePeg(const PegDefinition* definition) {
  const Pegs pegs = getPegs();
  return std::any_of(pegs.begin(), pegs.end(), [&](const PegState* peg) {
    return peg->definition() == definition && isAlive(*peg);
  });
}

// Also true when there are no pegs at all.
bool ObjectMan::hasDefeatedRequiredEnemies() {
  const Pegs pegs = getPegs();
  return std::none_of(pegs.begin(), pegs.end(),
                      [](const PegState* peg) { return keepsExitsShut(*peg); });
}

int ObjectMan::getRandomPegIndex(const PegFilter& filter) {
  return getRandomPegIndex(filter, ERandom::Default);
}

// Collects the passing indexes and draws once among them. The upper bound of Range is exclusive:
// with 3, 8 and 9 passing it gives 0 to 2. If none passes, random is left untouched.
int ObjectMan::getRandomPegIndex(const PegFilter& filter, StatefulRandom& random) {
  std::vector<int> passing;
  for (const PegState* peg : getPegs()) {
    if (filter(peg->index(), *peg)) passing.push_back(peg->index());
  }
  if (passing.empty()) return -1;
  return passing[random.Range(0, static_cast<int>(passing.size()))];
}

BoardActor* ObjectMan::getFilteredRandomPeg(const PegFilter& filter) {
  const PegState* peg = getPeg(getRandomPegIndex(filter));
  return peg ? peg->boardActor() : nullptr;
}

// Looks at the definition only, so a peg that is inactive or out of health can be drawn as long as
// it is registered.
BoardActor* ObjectMan::getRandomPeg(const PegDefinition* definition) {
  return getFilteredRandomPeg(
      [&](int, const PegState& peg) { return peg.definition() == definition; });
}

BoardActor* ObjectMan::getRandomActivePeg(const PegDefinition* definition,
                                          const PegFilter& filter) {
  return getFilteredRandomPeg([&](int index, const PegState& peg) {
    return peg.getIsActive() && peg.definition() == definition && (!filter || filter(index, peg));
  });
}

// A null definition admits every kind of peg, unlike in getRandomActivePeg, where it has to match.
// An empty filter lets all pass.
BoardActor* ObjectMan::getRandomAlivePeg(const PegDefinition* definition, const PegFilter& filter) {
  return getFilteredRandomPeg([&](int index, const PegState& peg) {
    return isAlive(peg) && (!definition || peg.definition() == definition) &&
           (!filter || filter(index, peg));
  });
}

PegState* ObjectMan::getNearestMonsterPeg(const engine::Vec3& position, const Actors& ignored,
                                          const Definitions& additionalTargets) {
  PegState* nearest = nullptr;
  float leastDistance = std::numeric_limits<float>::max();
  for (PegState* peg : getPegs()) {
    const bool isTarget =
        peg->isMonster() || ListEx::Contains(additionalTargets, peg->definition());
    if (!isTarget || peg->health() <= 0 || ListEx::Contains(ignored, peg->boardActor())) continue;
    const engine::Vec3 way = peg->object().worldPosition() - position;
    // The squared distance is enough for comparing: a way of (3, 4, 0) counts as 25, and no root
    // is needed.
    const float distance = glm::dot(way, way);
    // The search through the peg's children comes last, so it is made only for pegs nearer than
    // the best so far. At equal distance the earlier one in the map stays.
    if (distance >= leastDistance || !canBeTouched(*peg)) continue;
    nearest = peg;
    leastDistance = distance;
  }
  return nearest;
}

engine::Vec2 ObjectMan::getDirectionToNearestMonster(const engine::Vec3& position,
                                                     const Actors& ignored,
                                                     const Definitions& additionalTargets) {
  engine::Vec3 way;
  if (const PegState* nearest = getNearestMonsterPeg(position, ignored, additionalTargets)) {
    way = nearest->boardActor()->object().worldPosition() - position;
  } else {
    // With no monster to aim at, the caller still gets a direction, a random one. This takes two
    // draws from the default random.
    const float x = ERandom::Default.Range(-1.0f, 1.0f);
    way = {x, ERandom::Default.Range(-1.0f, 1.0f), 0};
  }
  return engine::directionOf(way);
}

}  // namespace N_game
