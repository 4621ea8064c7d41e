// What the profile knows of the board in play.
#include "app/ListEx.h"
#include "app/random/MRandom.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/ProfileRecords.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {

using N_extensions::ListEx;

const std::vector<const PegDefinition*>& Profile::randomPotionDefinitions() const {
  return _run.randomPotions;
}
const std::vector<const PegDefinition*>& Profile::randomPotionsLearned() const {
  return _run.randomPotionsLearned;
}
MapState* Profile::mapState() { return _run.mapState ? &*_run.mapState : nullptr; }
const MapState* Profile::mapState() const { return _run.mapState ? &*_run.mapState : nullptr; }
bool Profile::isInBossRoom() const {
  return mapState() && mapState()->isCurrentRoomOfBossVariety(_place.worldIndex);
}
int Profile::currentWorldIndex() const { return _place.worldIndex; }
int Profile::currentWorldIndexModEndless() const { return _place.worldIndexModEndless; }
int Profile::getCurrentLevelIndex() const { return mapState() ? mapState()->roomIndex() : 0; }
int Profile::getCurrentRoundIndex() const { return _run.roundIndex; }
bool Profile::hasActiveBoard() const { return _run.roundIndex >= 0; }
Profile::E_BoardState Profile::currentBoardState() const { return _run.boardState; }
void Profile::updateCurrentBoardState(E_BoardState state) { _run.boardState = state; }
const std::string& Profile::lastNodeId() const { return _place.lastNodeId; }
void Profile::setLastNodeId(const std::string& id) { _place.lastNodeId = id; }
int Profile::lastBoardIndex() const { return _place.lastBoardIndex; }
void Profile::setLastBoardIndex(int index) { _place.lastBoardIndex = index; }
const std::string& Profile::lastBoardID() const { return _run.lastBoardID; }
void Profile::setLastBoardID(const std::string& id) { _run.lastBoardID = id; }
int Profile::lastBackgroundIndex() const { return _place.lastBackgroundIndex; }
void Profile::setLastBackgroundIndex(int index) { _place.lastBackgroundIndex = index; }
int Profile::savedScarabPerchIndex() const { return _run.scarabPerch; }
const std::vector<int>& Profile::savedAdditionalScarabPerchIndexes() const {
  return _run.additionalScarabPerches;
}
void Profile::initializeNewAdditionalScarabPerch() { _run.additionalScarabPerches.push_back(-1); }
const std::vector<int>& Profile::savedPotionImpPerchIndexes() const {
  return _run.potionImps.perches;
}
const std::vector<int>& Profile::savedPotionImpDrinkCounters() const {
  return _run.potionImps.drinks;
}
const std::vector<std::string>& Profile::startingPegs() const { return _run.startingPegs; }
std::vector<std::string>& Profile::usedBoardScenes() { return _run.usedBoardScenes; }
float Profile::superbombTimer() const { return _run.superbombTimer; }
void Profile::setBombTimer(float seconds) { _run.superbombTimer = seconds; }
std::vector<const NodeDefinition*>& Profile::elitePriorityRooms() {
  return _run.elitePriorityRooms;
}
std::vector<const NodeDefinition*>& Profile::eliteRoomsFallbacksNotUsed() {
  return _run.eliteFallbacksLeft;
}

void Profile::cacheStartingPegDefinitions(const std::vector<const PegDefinition*>& startingPegs) {
  _run.startingPegs.clear();
  for (const PegDefinition* peg : startingPegs) _run.startingPegs.push_back(peg->name());
}

// --- Elite rooms

void Profile::addElitesToPriorityPool(std::string_view pegName) {
  const std::vector<const NodeDefinition*> rooms = GameParams::getEliteRoomsAll();
  const auto room = std::find_if(rooms.begin(), rooms.end(), [&](const NodeDefinition* one) {
    return one->containsPeg(pegName, _place.worldIndexModEndless);
  });
  if (room == rooms.end()) return;
  ListEx::AddUnique(_run.elitePriorityRooms, *room);
  std::erase(_run.eliteFallbacksLeft, *room);
}

// --- Perches

namespace {

void setAt(std::vector<int>& list, int index, int value) {
  if (index >= 0 && index < std::ssize(list)) list[index] = value;
}

void setScarabTarget(int pegIndex) {
  if (PegState* peg = ObjectMan::getPeg(pegIndex)) peg->setScarabTarget(true);
}

}  // namespace

void Profile::setScarabTargetIndex(int pegIndex, int scarabCountIndex) {
  std::vector<int>& others = _run.additionalScarabPerches;
  if (scarabCountIndex == 0) {
    _run.scarabPerch = pegIndex;
  } else if (scarabCountIndex == std::ssize(others) + 1) {
    others.push_back(pegIndex);
  } else {
    setAt(others, scarabCountIndex - 1, pegIndex);
  }
  setScarabTarget(pegIndex);
}

void Profile::setPotionImpTargetIndex(int pegIndex, int impCountIndex) {
  setAt(_run.potionImps.perches, impCountIndex, pegIndex);
  setScarabTarget(pegIndex);
}

void Profile::setPotionImpDrinkCounter(int count, int impCountIndex) {
  setAt(_run.potionImps.drinks, impCountIndex, count);
}

void Profile::initializeNewPotionImpPerch() {
  _run.potionImps.perches.push_back(-1);
  _run.potionImps.drinks.push_back(0);
}

void Profile::letScarabPerchesKnow() const {
  std::vector<int> perches = _run.additionalScarabPerches;
  perches.push_back(_run.scarabPerch);
  perches.insert(perches.end(), _run.potionImps.perches.begin(), _run.potionImps.perches.end());
  for (const int pegIndex : perches) setScarabTarget(pegIndex);
}

// --- Random potions

// Two that do good and two that don't, in bottles that say nothing.
void Profile::chooseRandomPotions() {
  _run.randomPotionsLearned.clear();
  if (isTesting() && !_testInfo->randomPotionOverrides.empty()) {
    _run.randomPotions = _testInfo->randomPotionOverrides;
    return;
  }
  _run.randomPotions.clear();
  std::vector<const PegDefinition*> all = GameParams::definition().randomPotionDefinitions;
  MRandom random(_place.gameSeed);
  random.SetDebugId("RandomPotions");
  ListEx::Shuffle(all, &random);
  std::map<PegDefinition::E_RandomPotionGrade, int> left{
      {PegDefinition::E_RandomPotionGrade::Good, 2}, {PegDefinition::E_RandomPotionGrade::Bad, 2}};
  for (const PegDefinition* potion : all) {
    if (left[potion->randomPotionGrade]-- > 0) _run.randomPotions.push_back(potion);
  }
}

bool Profile::setRandomPotionLearned(const PegDefinition* definition) {
  if (ListEx::Contains(_run.randomPotionsLearned, definition)) return false;
  _run.randomPotionsLearned.push_back(definition);
  if (std::ssize(_run.randomPotionsLearned) >= GameParams::definition().randomPotionsPerGame) {
    GameAchievements::onIDAllUnstablePotions();
  }
  return true;
}

const engine::Template* Profile::getModelPrefabForRandomPotion(
    const PegDefinition* definition) const {
  const auto& potions = _run.randomPotions;
  const auto& models = GameParams::definition().randomPotionModelPrefabs;
  const auto place = std::find(potions.begin(), potions.end(), definition) - potions.begin();
  const bool isKnown = place < std::ssize(potions) && place < std::ssize(models);
  return isKnown ? models[place] : nullptr;
}

}  // namespace N_game
