#pragma once

#include <flatbuffers/flatbuffers.h>

#include <memory>

#include "engine/data/Describe.h"
#include "run/profile/E_Relic.h"

namespace N_saveData {
struct StatSaveData;
}  // namespace N_saveData

namespace N_game {

class StatModifier;

// A change to a stat, frozen when it was applied.
struct StatModifierInstance {
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID = -1, Additive, Multiplicative, COUNT)

  std::string id;
  E_Type type = E_Type::Additive;
  float value = 0;
  int level = 0;
  bool includedInBaseValue = false;
  E_Relic requiresRelic = E_Relic::INVALID;  // counts only while this one is active

  static auto savedFields();
};

// A number that grows with a level and is changed by modifiers; read as a whole number.
class Stat {
 public:
  // Save files hold these numbers.
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID = -1, Transient, MaxHealth, MaxMana, AttackPower, Defense,
                     Dodge, Invulnerability, PoisonResistance, BleedResistance, ShockResistance,
                     PoisonMultiplier = 750, BleedMultiplier, ShockMultiplier, RegenMultiplier,
                     ManaburnMultiplier, ThornsMultiplier, LifeStealPercentage = 1500,
                     EvasionPercentage, LootRareBoost = 2000, LootLegendaryBoost, LootLevelBoost,
                     GoldMultiplier, COUNT)
  ENGINE_MEMBER_ENUM(E_ProgressionType, int, INVALID = -1, None, SimpleMultiply, MonsterScale,
                     HeroScale, LinearAddition, HeroSkillScale, COUNT)

  static void describe(engine::Describe<Stat>&);

  Stat() = default;
  explicit Stat(E_Type type, float baseValue = 0) : _type(type), _baseValue(baseValue) {}
  // A copy has no IDstring: by it, texts find the authored amount.
  Stat(const Stat& other);
  Stat(Stat&&) = default;
  Stat& operator=(const Stat& other) { return *this = Stat(other); }
  Stat& operator=(Stat&&) = default;

  const std::string& IDstring() const { return _IDstring; }
  E_Type type() const { return _type; }
  void setBaseValue(float value) { _baseValue = value; }

  // At a level
  float getValue(int level) const { return std::floor(getNonFlooredValue(level)); }
  float getNonFlooredValue(int level) const;
  float getBaseValuePlusFlaggedModifiers(int level) const;
  float calculateStartingValue(int level) const;  // before all modifiers
  bool isStatBuffed(int level) const;             // by what doesn't count as its base
  bool isStatDebuffed(int level) const;

  // Any number as the modifiers change it; with the filter, as those change it that count as base.
  float getModifiedValue(float value, bool filterToIncludeBaseValues) const;
  float getPartiallyModifiedValue(float value, bool filterToIncludeBaseValues,
                                  StatModifierInstance::E_Type modsToConsider) const;

  void addModifier(const StatModifier& modifier, int level, bool includedInBaseValue);
  void removeModifier(std::string_view modifierId, int level);  // the first of these
  void removeModifierAllByID(std::string_view modifierId);
  void reset() { _modifiers.clear(); }

  std::string ToString(int level) const;

  flatbuffers::Offset<N_saveData::StatSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::StatSaveData& saved);

 private:
  static auto savedFields();

  std::string _IDstring;
  E_Type _type = E_Type::Transient;
  float _baseValue = 0;
  std::vector<StatModifierInstance> _modifiers;
  E_ProgressionType _progressionType = E_ProgressionType::None;
  float _simpleMultiplyFactor = 0;
};

}  // namespace N_game
