// What the profile knows of the board in play.
#include "app/ListEx.h"
#include "app/random/MRandom.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {

using N_extensions::ListEx;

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
