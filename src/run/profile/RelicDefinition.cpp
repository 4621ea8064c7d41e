#include "run/profile/RelicDefinition.h"

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/objects/Template.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/UnlockableRewardListDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleFigures.h"

namespace N_game {
namespace {

const engine::Registered<RelicDefinition> registered{"RelicDefinition"};

constexpr int firstExtendedRelic = 11;  // those before it are kept in a field of their own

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
      .field("prefabForUIDisplay", &Self::prefabForUIDisplay)
      .field("ruleDefinitions", &Self::ruleDefinitions)
      .field("lockedTextID", &Self::_lockedTextID)
      .field("figures", &Self::_figures)
      .field("showsPercent", &Self::_showsPercent)
      .field("relicPool", &Self::relicPool)
      .field("isUnlockedByRunCompletion", &Self::isUnlockedByRunCompletion)
      .field("requiredHeroForUnlock", &Self::requiredHeroForUnlock)
      .field("requiredEncoreRankForUnlock", &Self::requiredEncoreRankForUnlock)
      .field("ignoreOnRequiredHeroAndRank", &Self::ignoreOnRequiredHeroAndRank)
      .check<&Self::check>();
}

void RelicDefinition::check(const engine::Value& where) const {
  RuleFigures::check(_figures, ruleDefinitions, where);
}

std::string RelicDefinition::playerFacingName() const {
  return DKStringTable::getEntry(E_StringTable::Game, _playerFacingName);
}
std::string RelicDefinition::playerFacingDescription() const {
  const std::string text = DKStringTable::getEntry(E_StringTable::Game, _playerFacingDescription);
  return RuleFigures::fill(text, _figures, ruleDefinitions, _showsPercent ? 100 : 1);
}

std::string RelicDefinition::largeIconString() const {
  const std::string folder = "<q=relics/";
  if (!iconString.starts_with(folder)) return iconString;
  return folder + "fine/" + iconString.substr(folder.size());
}

std::string RelicDefinition::lockedText() const {
  if (_lockedTextID.empty()) return "";
  std::string text = sceneText(_lockedTextID);
  const RewardProgress reward = UnlockableRewardListDefinition::progressTo(*this);
  const auto goal = reward.needed > 0 ? reward.needed : requiredEncoreRankForUnlock;
  StringProcessor::fillNext(text, StringProcessor::grouped(goal));
  StringProcessor::fillNext(text, StringProcessor::grouped(reward.reached));
  return text;
}

std::vector<const RelicDefinition*> RelicDefinition::active() {
  std::vector<const RelicDefinition*> relics;
  for (int i = 0; i < static_cast<int>(E_Relic::COUNT); ++i) {
    const auto relic = static_cast<E_Relic>(i);
    if (!Profile::singleton()->isRelicActive(relic)) continue;
    if (const auto* definition = GameParams::getRelicDefinition(relic))
      relics.push_back(definition);
  }
  return relics;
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
