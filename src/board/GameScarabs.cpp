// The scarabs and potion imps that come to a board, and where they may sit.

#include "app/ListEx.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "board/pegs/PegTally.h"
#include "engine/objects/Engine.h"
#include "monsters/hazards/PotionImpController.h"
#include "monsters/hazards/ScarabController.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// A rule may still add scarabs to a daily puzzle, but those never move.
bool runHasScarabs() {
  const Profile& profile = *Profile::singleton();
  // Outside a puzzle any one of the three is enough; a weekly challenge has scarabs even if the
  // profile has not unlocked them.
  return !profile.isPuzzle() && (profile.hasUnlockedScarab() || GameParams::testUnlockScarab() ||
                                 profile.activeRunType() == E_RunType::WeeklyChallenge);
}

engine::SceneObject& makeAtOrigin(const engine::Template& prefab) {
  return engine::current().instantiate(prefab, engine::Vec3(0), engine::noRotation);
}

}  // namespace

// Makes the run's own scarab with count index 0, then those the rules add, numbered from 1. Each
// gets its perch from the profile, so it can take up its saved place again.
void Game::makeScarabs() {
  if (!_scarabPrefab) return;
  Profile& profile = *Profile::singleton();
  const auto make = [&](int perch, int countIndex) {
    auto* scarab = makeAtOrigin(*_scarabPrefab).get<ScarabController>();
    scarab->setSavedPerchIndex(perch, countIndex);
    return scarab;
  };
  if (runHasScarabs()) _scarab = make(profile.savedScarabPerchIndex(), 0);

  // Negative counts are raised to 0 rule by rule, so one rule cannot take away another's scarabs:
  // 2 and -1 make 2, not 1.
  const int additional =
      RuleMan::sum([](const RuleDefinition& rule) { return std::max(0, rule.additionalScarabs); });
  for (int i = 0; i < additional; ++i) {
    const auto& perches = profile.savedAdditionalScarabPerchIndexes();
    // Adds a perch when fewer are saved than needed: with three scarabs and one saved perch,
    // rounds 1 and 2 each add one. The entry is read through perches right afterwards, so that
    // must refer to the profile's own list.
    if (i >= static_cast<int>(perches.size())) profile.initializeNewAdditionalScarabPerch();
    _additionalScarabs.emplace_back(make(perches[i], i + 1));
  }
}

// Makes the imps of all active rules first, then pairs them with the saved values by position. An
// imp keeps its own perch and drinks only while the rules and their prefabs come in the same
// order.
void Game::makePotionImps() {
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    for (const engine::Template* prefab : rule.potionImpPrefabsToSpawn) {
      _potionImps.emplace_back(makeAtOrigin(*prefab).get<PotionImpController>());
    }
  });
  Profile& profile = *Profile::singleton();
  for (std::size_t i = 0; i < _potionImps.size(); ++i) {
    const auto& perches = profile.savedPotionImpPerchIndexes();
    if (i >= perches.size()) profile.initializeNewPotionImpPerch();
    const auto& drinks = profile.savedPotionImpDrinkCounters();
    // Missing drink counters are not added to the profile as perches are; such an imp starts at 0.
    _potionImps[i]->setSavedPerchIndex(perches[i], static_cast<int>(i),
                                       i < drinks.size() ? drinks[i] : 0);
  }
}

void Game::processScarabsAndImps(float deltaSimTime) {
  if (!Profile::singleton()->hasActiveRun()) return;
  if (runHasScarabs()) {
    if (_scarab) _scarab->process(deltaSimTime);
    // A scarab or imp that is gone leaves an empty reference in its list, hence the test before
    // each call.
    for (const auto& scarab : _additionalScarabs) {
      if (scarab) scarab->process(deltaSimTime);
    }
  }
  for (const auto& imp : _potionImps) {
    if (imp) imp->process(deltaSimTime);
  }
}

// Tells of the run's own scarab only; the additional ones are not asked.
int Game::getCurrentScarabPeg() {
  return _singleton && _singleton->_scarab ? _singleton->_scarab->targetPegIndex() : -1;
}

int Game::getRandomScarabPerch(int previousPerchIndex) {
  return getRandomPerch(previousPerchIndex,
                        [](int, const PegState& peg) { return peg.isScarabPerch(); });
}

// Unlike getRandomScarabPerch, this asks for health above 0 and takes the allowed definitions from
// the caller.
int Game::getRandomPerchFromPegList(int previousPerchIndex, const ObjectMan::Definitions& pegs) {
  return getRandomPerch(previousPerchIndex, [&](int, const PegState& peg) {
    return peg.health() > 0 && N_extensions::ListEx::Contains(pegs, peg.definition());
  });
}

// A peg is free if it is active, is not the previous perch, is no scarab's current target and is
// not about to be removed. With candidates 4, 7 and 9, previous perch 4 and peg 7 in the last
// tally, only 9 remains.
int Game::getRandomPerch(int previousPerchIndex, const ObjectMan::PegFilter& filter) {
  static const std::vector<PegDefeatInfo> none;
  const auto& leaving = _singleton ? _singleton->_pegsToBeRemoved : none;
  const auto isFree = [&](int index, const PegState& peg) {
    return index != previousPerchIndex && peg.getIsActive() && !peg.isCurrentScarabTarget() &&
           std::none_of(leaving.begin(), leaving.end(),
                        [&](const PegDefeatInfo& info) { return info.pegIndex == index; }) &&
           filter(index, peg);
  };
  // Draws from the run's scarab random, not the default one. When no peg is free the result is -1
  // and nothing is drawn, so the sequence does not move on.
  return ObjectMan::getRandomPegIndex(isFree, *Profile::singleton()->getScarabDerivedRandom());
}

}  // namespace N_game
