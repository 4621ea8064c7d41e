#include "run/profile/RelicDefinition.h"

#include "app/texts/DKStringTable.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"

namespace N_game {
namespace {

const engine::Registered<RelicDefinition> registered{"RelicDefinition"};

constexpr int firstExtendedRelic = 11;

std::uint32_t activeMask(int first, int end) {
  std::uint32_t mask = 0;
  for (int relic = first; relic < end; ++relic) {
    if (Profile::singleton()->isRelicActive(static_cast<E_Relic>(relic)))
      mask |= 1u << (relic - first);
  }
  return mask;
}

}  // namespace

void RelicDefinition::describe(engine::Describe<RelicDefinition>& type) {
  using Self = RelicDefinition;
  type.base<engine::Asset>()
      .field("playerFacingName", &Self::_playerFacingName)
      .field("playerFacingDescription", &Self::_playerFacingDescription)
      .field("iconString", &Self::iconString)
      .field("ruleDefinitions", &Self::ruleDefinitions)
      .field("relicPool", &Self::relicPool)
      .field("isUnlockedByRunCompletion", &Self::isUnlockedByRunCompletion)
      .field("requiredHeroForUnlock", &Self::requiredHeroForUnlock)
      .field("requiredEncoreRankForUnlock", &Self::requiredEncoreRankForUnlock)
      .field("ignoreOnRequiredHeroAndRank", &Self::ignoreOnRequiredHeroAndRank);
}

std::string RelicDefinition::playerFacingName() const {
  return DKStringTable::getEntry(E_StringTable::Game, _playerFacingName);
}
std::string RelicDefinition::playerFacingDescription() const {
  return DKStringTable::getEntry(E_StringTable::Game, _playerFacingDescription);
}

bool RelicDefinition::isLeftOutOf(E_Hero hero, int encoreRank) const {
  return ignoreOnRequiredHeroAndRank && requiredHeroForUnlock == hero &&
         requiredEncoreRankForUnlock == encoreRank;
}

int RelicDefinition::constructActiveOriginalRelicMask() {
  return static_cast<int>(activeMask(0, firstExtendedRelic));
}

std::uint32_t RelicDefinition::constructActiveExtendedRelicMask() {
  return activeMask(firstExtendedRelic, static_cast<int>(E_Relic::COUNT));
}

}  // namespace N_game
