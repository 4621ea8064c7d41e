// What the profile knows of the board in play.
#include "app/ListEx.h"
#include "app/random/MRandom.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/profile/Profile.h"

namespace N_game {

using N_extensions::ListEx;

// --- Dialogs

void Profile::setBoardDialogFilter(const std::string& key) {
  _run.boardDialogFilterKeys.push_back(key);
  setRunDialogFilter({key, ""});
}

void Profile::cacheStartingPegDefinitions(const std::vector<const PegDefinition*>& startingPegs) {
  _run.startingPegs.clear();
  for (const PegDefinition* peg : startingPegs) _run.startingPegs.push_back(peg->name());
}

// --- Perches

void Profile::letScarabPerchesKnow() const {
  std::vector<int> perches = _run.additionalScarabPerches;
  perches.push_back(_run.scarabPerch);
  perches.insert(perches.end(), _run.potionImps.perches.begin(), _run.potionImps.perches.end());
  for (const int pegIndex : perches) {
    if (PegState* peg = ObjectMan::getPeg(pegIndex)) peg->setScarabTarget(true);
  }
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
  std::map<PegDefinition::E_RandomPotionGrade, int> counts;
  for (const PegDefinition* potion : all) {
    if (++counts[potion->randomPotionGrade] <= 2) _run.randomPotions.push_back(potion);
  }
}

bool Profile::setRandomPotionLearned(const PegDefinition* definition) {
  if (ListEx::Contains(_run.randomPotionsLearned, definition)) return false;
  _run.randomPotionsLearned.push_back(definition);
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
