#include "run/profile/RelicDefinition.h"

#include <cmath>

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/objects/Template.h"
#include "heroes/buffs/BuffDefinition.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/UnlockableRewardListDefinition.h"
#include "run/rules/RuleDefinition.h"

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

// The figure that a rule's field comes to; of a list of figures the largest, of another its
// length, of a range its start. None where there is nothing to count.
std::optional<float> figureOf(const RuleDefinition& rule, std::string_view name) {
  using engine::valueKind;
  const engine::Type::Field* field = engine::typeOf<RuleDefinition>().findField(name).field;
  if (!field) return std::nullopt;
  const void* value = reinterpret_cast<const std::byte*>(&rule) + field->offset;
  const auto is = [&]<class T>(const T*& typed) {
    typed = static_cast<const T*>(value);
    return field->kind == &valueKind<T>();
  };
  if (const float* number; is(number)) return *number;
  if (const int* number; is(number)) return static_cast<float>(*number);
  if (const std::vector<float>* list; is(list) && !list->empty()) {
    return *std::max_element(list->begin(), list->end());
  }
  if (const std::optional<Stat>* stat; is(stat) && *stat) return (*stat)->getValue(0);
  if (const engine::Vec2 * range; is(range)) return range->x;
  if (const RuleDefinition::List<BuffDefinition>* buffs; is(buffs)) {
    return static_cast<float>(buffs->size());
  }
  if (const RuleDefinition::List<engine::Template>* guests; is(guests)) {
    return static_cast<float>(guests->size());
  }
  return std::nullopt;
}

std::string written(float figure) {  // 2, 1.4
  return StringProcessor::decimal(std::round(figure * 10) / 10);
}

void fillNext(std::string& text, const std::string& figure) {
  const std::size_t place = text.find('^');
  if (place != std::string::npos) text.replace(place, 1, figure);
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
  for (const std::string& name : _figures) {
    if (ruleDefinitions.empty() || !figureOf(*ruleDefinitions.front(), name)) {
      where.fail("the relic's first rule has no figure \"" + name + "\"");
    }
  }
}

std::string RelicDefinition::playerFacingName() const {
  return DKStringTable::getEntry(E_StringTable::Game, _playerFacingName);
}
std::string RelicDefinition::playerFacingDescription() const {
  std::string text = DKStringTable::getEntry(E_StringTable::Game, _playerFacingDescription);
  for (const std::string& name : _figures) {
    const float figure = figureOf(*ruleDefinitions.front(), name).value_or(0);
    fillNext(text, written(_showsPercent ? figure * 100 : figure));
  }
  return text;
}

std::string RelicDefinition::largeIconString() const {
  const std::string folder = "<q=relics/";
  if (!iconString.starts_with(folder)) return iconString;
  return folder + "fine/" + iconString.substr(folder.size());
}

std::string RelicDefinition::lockedText() const {
  if (_lockedTextID.empty()) return "";
  std::string text = DKStringTable::getEntry(E_StringTable::Scene, _lockedTextID);
  const RewardProgress reward = UnlockableRewardListDefinition::progressTo(*this);
  fillNext(text, StringProcessor::grouped(reward.needed > 0 ? reward.needed
                                                            : requiredEncoreRankForUnlock));
  fillNext(text, StringProcessor::grouped(reward.reached));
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
