#include "heroes/stats/Stat.h"

#include <limits>
#include <sstream>

#include "hero_generated.h"
#include "heroes/stats/StatModifier.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/SavedFields.h"

namespace N_game {
namespace {

bool counts(const StatModifierInstance& modifier) {
  const E_Relic relic = modifier.requiresRelic;
  if (relic == E_Relic::INVALID) return true;
  const bool isRelic =
      relic > E_Relic::INVALID && relic < E_Relic::COUNT;  // a save may name others
  const Profile* profile = Profile::singleton();
  return isRelic && profile && profile->hasActiveRun() && profile->isNormalRun() &&
         profile->isRelicActive(relic);
}

// Each rule may strengthen all monsters from the start; the steepest growth of all counts.
float monsterValue(float base, float level) {
  float value = base;
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    const float more = rule.enemyStartingStatMultiplier;
    if (more > 0) value = value + more * value;
  });
  const float growth = std::max(GameParams::definition().enemyLevelStatMultiplier,
                                RuleMan::largest(&RuleDefinition::enemyLevelMultiplierOverride));
  return value + value * growth * level;
}

}  // namespace

void Stat::describe(engine::Describe<Stat>& type) {
  type.field("IDstring", &Stat::_IDstring)
      .field("type", &Stat::_type)
      .field("baseValue", &Stat::_baseValue)
      .field("progressionType", &Stat::_progressionType)
      .field("simpleMultiplyFactor", &Stat::_simpleMultiplyFactor);
}

Stat::Stat(const Stat& other)
    : _type(other._type),
      _baseValue(other._baseValue),
      _modifiers(other._modifiers),
      _progressionType(other._progressionType),
      _simpleMultiplyFactor(other._simpleMultiplyFactor) {}

// --- Values

// The products stand in an order that seeds rely on, since the result is rounded down.
float Stat::calculateStartingValue(int level) const {
  const auto l = static_cast<float>(level);
  const float base = _baseValue;
  switch (_progressionType) {
    case E_ProgressionType::SimpleMultiply:
      return base * std::pow(_simpleMultiplyFactor, l);
    case E_ProgressionType::MonsterScale:
      return monsterValue(base, l);
    case E_ProgressionType::HeroScale:
      return GameParams::definition().heroLevelStatMultiplier * base * l + base;
    case E_ProgressionType::LinearAddition:
      return _simpleMultiplyFactor * l + base;
    case E_ProgressionType::HeroSkillScale:
      return GameParams::definition().heroSkillStatMultiplier * base * l + base;
    default:
      return base;
  }
}

float Stat::getPartiallyModifiedValue(float value, bool filterToIncludeBaseValues,
                                      StatModifierInstance::E_Type modsToConsider) const {
  for (const StatModifierInstance& modifier : _modifiers) {
    if (filterToIncludeBaseValues && !modifier.includedInBaseValue) continue;
    if (modifier.type != modsToConsider || !counts(modifier)) continue;
    if (modsToConsider == StatModifierInstance::E_Type::Additive) value += modifier.value;
    if (modsToConsider == StatModifierInstance::E_Type::Multiplicative) value *= modifier.value;
  }
  return value;
}

// Additions count before multiplications, in whichever order they came. Additions alone can't take
// the last point of attack: a hero without any could fell nobody for the rest of the run.
float Stat::getModifiedValue(float value, bool filterToIncludeBaseValues) const {
  using Type = StatModifierInstance::E_Type;
  const float least =
      _type == E_Type::AttackPower && value >= 1 ? 1.0f : std::numeric_limits<float>::lowest();
  value = getPartiallyModifiedValue(value, filterToIncludeBaseValues, Type::Additive);
  value = std::max(value, least);
  return getPartiallyModifiedValue(value, filterToIncludeBaseValues, Type::Multiplicative);
}

float Stat::getNonFlooredValue(int level) const {
  return getModifiedValue(calculateStartingValue(level), false);
}

float Stat::getBaseValuePlusFlaggedModifiers(int level) const {
  return std::floor(getModifiedValue(calculateStartingValue(level), true));
}

bool Stat::isStatBuffed(int level) const {
  return getValue(level) > getBaseValuePlusFlaggedModifiers(level);
}
bool Stat::isStatDebuffed(int level) const {
  return getValue(level) < getBaseValuePlusFlaggedModifiers(level);
}

// --- Modifiers

void Stat::addModifier(const StatModifier& modifier, int level, bool includedInBaseValue) {
  if (modifier.value().type() == E_Type::MaxHealth && RuleMan::isHeroHealthSet()) return;
  _modifiers.push_back(modifier.getModifierInstance(level, includedInBaseValue));
}

void Stat::removeModifier(std::string_view modifierId, int level) {
  const auto first =
      std::find_if(_modifiers.begin(), _modifiers.end(), [&](const StatModifierInstance& modifier) {
        return modifier.level == level && modifier.id == modifierId;
      });
  if (first != _modifiers.end()) _modifiers.erase(first);
}

void Stat::removeModifierAllByID(std::string_view modifierId) {
  std::erase_if(_modifiers,
                [&](const StatModifierInstance& modifier) { return modifier.id == modifierId; });
}

std::string Stat::ToString(int level) const {
  std::ostringstream text;
  text << engine::enumName(_type) << " (" << _baseValue << " -> " << getValue(level) << ")\n";
  for (const StatModifierInstance& modifier : _modifiers) {
    const bool multiplies = modifier.type == StatModifierInstance::E_Type::Multiplicative;
    const char* sign = multiplies ? "x" : modifier.value > 0 ? "+" : "";
    text << " " << modifier.id << "\n  Lv." << modifier.level << " => " << sign << modifier.value
         << "\n";
  }
  return text.str();
}

// --- Saves

auto StatModifierInstance::savedFields() {
  return N_saveData::fields<N_saveData::StatModifierSaveData>(
      SAVED(Id, id), SAVED(Type, type), SAVED(Value, value), SAVED(Level, level),
      SAVED(IncludedInBaseValue, includedInBaseValue), SAVED(RequiresRelic, requiresRelic));
}

auto Stat::savedFields() {
  return N_saveData::fields<N_saveData::StatSaveData>(
      SAVED(Id, _IDstring).leftOutWhenEmpty(), SAVED(Type, _type), SAVED(BaseValue, _baseValue),
      SAVED(Modifiers, _modifiers).leftOutWhenEmpty(), SAVED(ProgressionType, _progressionType),
      SAVED(SimpleMultiplyFactor, _simpleMultiplyFactor));
}

flatbuffers::Offset<N_saveData::StatSaveData> Stat::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  return savedFields().create(builder, *this);
}

void Stat::deserialize(const N_saveData::StatSaveData& saved) { savedFields().read(saved, *this); }

}  // namespace N_game
