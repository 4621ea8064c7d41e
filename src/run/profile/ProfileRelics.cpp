// Relics and encore ranks.
#include "run/profile/Profile.h"

namespace N_game {

bool Profile::isRelicActive(E_Relic relic) const {
  return relic > E_Relic::INVALID && relic < E_Relic::COUNT &&
         _progress.relics.areActive[static_cast<std::size_t>(relic)];
}

void Profile::setRelicActive(E_Relic relic, bool isActive) {
  if (relic <= E_Relic::INVALID || relic >= E_Relic::COUNT) return;
  _progress.relics.areActive[static_cast<std::size_t>(relic)] = isActive;
}

int Profile::getActiveRelicCount() const {
  const PerRelic<bool>& areActive = _progress.relics.areActive;
  return static_cast<int>(std::count(areActive.begin(), areActive.end(), true));
}

void Profile::masterActiveRelics() {
  RelicRecord& relics = _progress.relics;
  for (std::size_t relic = 0; relic < relics.states.size(); ++relic) {
    if (!relics.areActive[relic]) continue;
    relics.states[relic] = E_RelicState::Mastered;
    relics.masteredPerHero[heroIndex()].relics[relic] = true;
  }
}

E_Relic Profile::unlockNextRelic() {
  PerRelic<E_RelicState>& states = _progress.relics.states;
  const auto locked = std::find(states.begin(), states.end(), E_RelicState::Locked);
  if (locked == states.end()) return E_Relic::INVALID;
  *locked = E_RelicState::Unlocked;
  return static_cast<E_Relic>(locked - states.begin());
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

}  // namespace N_game
