#include "heroes/Stat.h"

#include "run/GameParams.h"
#include "run/Profile.h"
#include "save_generated.h"

namespace N_game {
namespace {

bool counts(const StatModifierInstance& modifier) {
  if (modifier.requiresRelic == E_Relic::INVALID) return true;
  const Profile* profile = Profile::singleton();
  return profile && profile->hasActiveRun() && profile->activeRunType() == E_RunType::Normal &&
         profile->isRelicActive(modifier.requiresRelic);
}

const char* textOrNone(const std::string& text) { return text.empty() ? nullptr : text.c_str(); }

}  // namespace

void Stat::describe(engine::Describe<Stat>& type) {
  type.field("IDstring", &Stat::_IDstring)
      .field("type", &Stat::_type)
      .field("baseValue", &Stat::_baseValue)
      .field("progressionType", &Stat::_progressionType)
      .field("simpleMultiplyFactor", &Stat::_simpleMultiplyFactor);
}

float Stat::startingValue(int level) const {
  const auto l = static_cast<float>(level);
  switch (_progressionType) {
    case E_ProgressionType::SimpleMultiply:
      return _baseValue * std::pow(_simpleMultiplyFactor, l);
    case E_ProgressionType::HeroScale:
      return GameParams::definition().heroLevelStatMultiplier * _baseValue * l + _baseValue;
    case E_ProgressionType::LinearAddition:
      return _simpleMultiplyFactor * l + _baseValue;
    default:
      return _baseValue;
  }
}

// Whatever the order they came in, what adds goes before what multiplies.
float Stat::getNonFlooredValue(int level) const {
  using Kind = StatModifierInstance::E_Type;
  float value = startingValue(level);
  for (const StatModifierInstance& modifier : _modifiers) {
    if (modifier.type == Kind::Additive && counts(modifier)) value += modifier.value;
  }
  for (const StatModifierInstance& modifier : _modifiers) {
    if (modifier.type == Kind::Multiplicative && counts(modifier)) value *= modifier.value;
  }
  return value;
}

flatbuffers::Offset<N_saveData::StatModifierSaveData> StatModifierInstance::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  return N_saveData::CreateStatModifierSaveDataDirect(
      builder, textOrNone(id), static_cast<std::uint32_t>(type), value,
      static_cast<std::uint32_t>(level), includedInBaseValue, static_cast<int>(requiresRelic));
}

StatModifierInstance StatModifierInstance::deserialize(
    const N_saveData::StatModifierSaveData& saved) {
  return {saved.Id() ? saved.Id()->str() : "",
          static_cast<E_Type>(saved.Type()),
          saved.Value(),
          static_cast<int>(saved.Level()),
          saved.IncludedInBaseValue(),
          static_cast<E_Relic>(saved.RequiresRelic())};
}

flatbuffers::Offset<N_saveData::StatSaveData> Stat::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<flatbuffers::Offset<N_saveData::StatModifierSaveData>> modifiers;
  for (const StatModifierInstance& modifier : _modifiers) {
    modifiers.push_back(modifier.serialize(builder));
  }
  return N_saveData::CreateStatSaveDataDirect(
      builder, textOrNone(_IDstring), static_cast<std::uint32_t>(_type), _baseValue,
      modifiers.empty() ? nullptr : &modifiers, static_cast<std::uint32_t>(_progressionType),
      _simpleMultiplyFactor);
}

void Stat::deserialize(const N_saveData::StatSaveData& saved) {
  _IDstring = saved.Id() ? saved.Id()->str() : "";
  _type = static_cast<E_Type>(saved.Type());
  _baseValue = saved.BaseValue();
  _modifiers.clear();
  if (const auto* modifiers = saved.Modifiers()) {
    for (const auto* modifier : *modifiers) {
      _modifiers.push_back(StatModifierInstance::deserialize(*modifier));
    }
  }
  _progressionType = static_cast<E_ProgressionType>(saved.ProgressionType());
  _simpleMultiplyFactor = saved.SimpleMultiplyFactor();
}

}  // namespace N_game
