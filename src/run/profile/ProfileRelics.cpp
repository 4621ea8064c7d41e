// What the player has earned by winning: relics and encore ranks.
#include "app/events/UIEventDispatcher.h"
#include "app/random/ERandom.h"
#include "run/definitions/GameParams.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RelicDefinition.h"
#include "save/DuskbannerStorage.h"
#include "services/achievements/GameAchievements.h"
#include "services/analytics/DuskbannerTracker.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

constexpr auto allRelics = [] {
  PerRelic<E_Relic> relics{};
  for (std::size_t i = 0; i < relics.size(); ++i) relics[i] = static_cast<E_Relic>(i);
  return relics;
}();

bool isRelic(E_Relic relic) { return relic > E_Relic::INVALID && relic < E_Relic::COUNT; }
std::size_t indexOf(E_Relic relic) { return static_cast<std::size_t>(relic); }

bool isInPool(E_Relic relic, E_RelicPool pool) {
  const RelicDefinition* definition = GameParams::getRelicDefinition(relic);
  return definition && definition->relicPool == pool;
}

void tell(E_TrackerEvent event, E_Relic relic) {
  DuskbannerTracker::post({event, {}, {engine::enumName(relic)}});
}

// What there is to be achieved with each pool.
struct PoolAchievements {
  E_RelicPool pool;
  void (*onUnlocked)();
  void (*onMastered)();
  AchievementType unlockProgress = AchievementType::INVALID;
  AchievementType masterProgress = AchievementType::INVALID;
};
constexpr PoolAchievements pools[] = {
    {E_RelicPool::Shipping, GameAchievements::onAllRelicsUnlocked,
     GameAchievements::onAllRelicsMastered, AchievementType::COLLECT_ALL_RELICS,
     AchievementType::MASTER_ALL_RELICS},
    {E_RelicPool::Update1, GameAchievements::onAllUpdate1RelicsUnlocked,
     GameAchievements::onAllUpdate1RelicsMastered, AchievementType::COLLECT_ALL_UPDATE1_RELICS,
     AchievementType::MASTER_ALL_UPDATE1_RELICS},
    {E_RelicPool::Update4_Encore, GameAchievements::onAllEncoreUpdateRelicsUnlocked,
     GameAchievements::onAllEncoreUpdateRelicsMastered}};

void postProgress(AchievementType type, int reached, int all) {
  if (type == AchievementType::INVALID || all == 0) return;
  ConsoleHelper::OnAchievementProgressMade(
      type, static_cast<float>(reached) / static_cast<float>(all) * 100);
}

void postUnlocked(const Profile& profile) {
  for (const PoolAchievements& of : pools) {
    postProgress(of.unlockProgress, profile.getRelicsUnlockedCountByPool(of.pool),
                 profile.getRelicsCountByPool(of.pool));
  }
  for (const PoolAchievements& of : pools) {
    if (profile.checkIfAllRelicsUnlockedByPool(of.pool)) of.onUnlocked();
  }
}

void postMastered(const Profile& profile) {
  for (const PoolAchievements& of : pools) {
    postProgress(of.masterProgress, profile.getRelicsMasteredCountByPool(of.pool),
                 profile.getRelicsCountByPool(of.pool));
  }
  for (const PoolAchievements& of : pools) {
    if (profile.checkIfAllRelicsMasteredByPool(of.pool)) of.onMastered();
  }
}

}  // namespace

int Profile::getRelicCount() const { return static_cast<int>(_progress.relics.states.size()); }
const std::vector<E_Relic>& Profile::getRelicsMasteredThisRun() const {
  return _run.relicsMastered;
}
void Profile::clearRelicsMasteredThisRun() { _run.relicsMastered.clear(); }

// --- Worn for a run

bool Profile::isRelicActive(E_Relic relic) const {
  return isRelic(relic) && _progress.relics.areActive[indexOf(relic)];
}

void Profile::setRelicActive(E_Relic relic, bool isActive) {
  if (!isRelic(relic)) return;
  _progress.relics.areActive[indexOf(relic)] = isActive;
  UIEventDispatcher::fireEvent(E_UIEvent::RelicActivationUpdated);
}

int Profile::getActiveRelicCount() const {
  const PerRelic<bool>& areActive = _progress.relics.areActive;
  return static_cast<int>(std::count(areActive.begin(), areActive.end(), true));
}

// --- Earned

E_RelicState Profile::getRelicUnlockState(E_Relic relic) const {
  return isRelic(relic) ? _progress.relics.states[indexOf(relic)] : E_RelicState::INVALID;
}

void Profile::unlockRelic(E_Relic relic) {
  if (getRelicUnlockState(relic) != E_RelicState::Locked) return;
  _progress.relics.states[indexOf(relic)] = E_RelicState::Unlocked;
  tell(E_TrackerEvent::RelicUnlocked, relic);
  postUnlocked(*this);
}

namespace {

bool isWonBy(const RelicDefinition& relic, E_Hero hero, int rank) {
  const E_Hero itsHero = relic.requiredHeroForUnlock;
  const int itsRank = relic.requiredEncoreRankForUnlock;
  return relic.isUnlockedByRunCompletion && (itsHero == E_Hero::EH_INVALID || itsHero == hero) &&
         (itsRank < 1 || itsRank == rank);
}

// A relic for this hero at this rank comes first, then one for any hero at this rank.
int precedenceOf(const RelicDefinition& relic, E_Hero hero, int rank) {
  if (relic.requiredEncoreRankForUnlock != rank) return 0;
  if (relic.requiredHeroForUnlock == hero) return 2;
  return rank > 0 ? 1 : 0;
}

}  // namespace

E_Relic Profile::unlockNextRelic() {
  const int rank = _run.details ? _run.details->encoreRank() : 0;
  std::vector<E_Relic> candidates;
  for (const E_Relic relic : allRelics) {
    const RelicDefinition* definition = GameParams::getRelicDefinition(relic);
    const bool isLocked = getRelicUnlockState(relic) == E_RelicState::Locked;
    if (isLocked && definition && isWonBy(*definition, _run.heroType, rank)) {
      candidates.push_back(relic);
    }
  }
  if (candidates.empty()) return E_Relic::INVALID;

  const auto precedence = [&](E_Relic relic) {
    return precedenceOf(*GameParams::getRelicDefinition(relic), _run.heroType, rank);
  };
  E_Relic relic = *std::ranges::max_element(candidates, {}, precedence);  // the first of equals
  if (precedence(relic) == 0) {
    const int count = static_cast<int>(candidates.size());
    relic = candidates[N_application::ERandom::Default.Range(0, count)];
  }
  unlockRelic(relic);
  return relic;
}

// --- Mastered: won with

void Profile::masterRelic(E_Relic relic) {
  _progress.relics.states[indexOf(relic)] = E_RelicState::Mastered;
  tell(E_TrackerEvent::RelicMastered, relic);
}

void Profile::markRelicMasteredByHero(E_Relic relic) {
  if (_run.heroType == E_Hero::EH_INVALID) return;
  _progress.relics.masteredPerHero[heroIndex()].relics[indexOf(relic)] = true;
}

void Profile::masterActiveRelics() {
  for (const E_Relic relic : allRelics) {
    if (!isRelicActive(relic)) continue;
    if (getRelicUnlockState(relic) != E_RelicState::Mastered) {
      _run.relicsMastered.push_back(relic);
      masterRelic(relic);
    }
    markRelicMasteredByHero(relic);
  }
  postMastered(*this);
}

// Nobody wins an endless run, so this relic is mastered by coming far enough.
void Profile::tryMasterEndlessRelic() {
  constexpr auto relic = E_Relic::Update4_Encore_Bonus;
  if (isRelicActive(relic) && getRelicUnlockState(relic) != E_RelicState::Mastered) {
    _run.relicsMastered.push_back(relic);
    masterRelic(relic);
    if (checkIfAllRelicsMasteredByPool(E_RelicPool::Update4_Encore)) {
      GameAchievements::onAllEncoreUpdateRelicsMastered();
    }
  }
  markRelicMasteredByHero(relic);
}

void Profile::masterRelicCheat(E_Relic relic) {
  if (!isRelic(relic)) return;
  masterRelic(relic);
  postMastered(*this);
}

void Profile::unlockAllRelics() {
  _progress.relics.states.fill(E_RelicState::Unlocked);
  DuskbannerStorage::saveGame(getProfileSlot());
}

bool Profile::checkIfRelicMasterByHero(int heroTypeToCheck, int relicToCheck) const {
  return _progress.relics.masteredPerHero.at(static_cast<std::size_t>(heroTypeToCheck))
      .relics.at(static_cast<std::size_t>(relicToCheck));
}

// --- Counted

namespace {

int count(const PerRelic<E_RelicState>& states, E_RelicState atLeast,
          std::optional<E_RelicPool> pool = {}) {
  return static_cast<int>(std::ranges::count_if(allRelics, [&](E_Relic relic) {
    return states[indexOf(relic)] >= atLeast && (!pool || isInPool(relic, *pool));
  }));
}

}  // namespace

int Profile::getRelicsUnlockedCount() const {
  return count(_progress.relics.states, E_RelicState::Unlocked);
}
int Profile::getRelicsUnlockedCountByPool(E_RelicPool pool) const {
  return count(_progress.relics.states, E_RelicState::Unlocked, pool);
}
int Profile::getRelicsMasteredCount() const {
  return count(_progress.relics.states, E_RelicState::Mastered);
}
int Profile::getRelicsMasteredCountByPool(E_RelicPool pool) const {
  return count(_progress.relics.states, E_RelicState::Mastered, pool);
}
int Profile::getRelicsCountByPool(E_RelicPool pool) const {
  return count(_progress.relics.states, E_RelicState::INVALID, pool);
}

bool Profile::checkIfAllRelicsUnlockedByPool(E_RelicPool pool) const {
  return getRelicsUnlockedCountByPool(pool) == getRelicsCountByPool(pool);
}
bool Profile::checkIfAllRelicsMasteredByPool(E_RelicPool pool) const {
  return getRelicsMasteredCountByPool(pool) == getRelicsCountByPool(pool);
}

bool Profile::checkIfAllRunWinRelicsUnlocked() const {
  return std::ranges::none_of(allRelics, [&](E_Relic relic) {
    const RelicDefinition* definition = GameParams::getRelicDefinition(relic);
    return definition && definition->isUnlockedByRunCompletion &&
           getRelicUnlockState(relic) == E_RelicState::Locked;
  });
}

// --- Encore ranks

void Profile::setEncoreRankCompleted(int heroIndex, int rank) {
  _progress.encore.at(heroIndex).areCompleted.at(rank) = true;
}

void Profile::setEncoreRankTopScore(int heroIndex, int rank, int score) {
  _progress.encore.at(heroIndex).topScores.at(rank) = score;
}

bool Profile::isFirstTimePlayingEncoreRank(int heroIndex, int rank) const {
  const auto isFirst = [&](const EncoreRecord& hero) { return hero.topScores[rank] < 1; };
  const PerHero<EncoreRecord>& heroes = _progress.encore;
  if (heroIndex < static_cast<int>(heroes.size())) return isFirst(heroes[heroIndex]);
  return std::all_of(heroes.begin(), heroes.end(), isFirst);
}

// The first rank of each hero is the plain game and earns no rose.
int Profile::getTotalEncoreRanksCompleted() const {
  int count = 0;
  for (const EncoreRecord& hero : _progress.encore) {
    count +=
        static_cast<int>(std::count(hero.areCompleted.begin() + 1, hero.areCompleted.end(), true));
  }
  return count;
}

int Profile::getHighestCompletedEncoreRank(E_Hero heroType) const {
  const PerEncoreRank<bool>& ranks =
      _progress.encore.at(static_cast<std::size_t>(heroType)).areCompleted;
  return static_cast<int>(std::find(ranks.rbegin(), ranks.rend(), true).base() - ranks.begin()) - 1;
}

}  // namespace N_game
