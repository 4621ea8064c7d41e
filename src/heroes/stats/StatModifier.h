#pragma once

#include "heroes/stats/Stat.h"

namespace N_game {

// An authored change to a stat, that grows with a level.
class StatModifier {
 public:
  using E_Type = StatModifierInstance::E_Type;
  using ModifierInstance = StatModifierInstance;

  static void describe(engine::Describe<StatModifier>&);

  const std::string& id() const { return _id; }  // by which it is removed again
  E_Type type() const { return _type; }
  const Stat& value() const { return _value; }  // its type is that of the stat to change
  bool shouldSkipEventTriggering() const { return _shouldSkipEventTriggering; }
  bool includedInBaseValue() const { return _includedInBaseValue; }
  void setIncludedInBaseValue(bool include) { _includedInBaseValue = include; }
  E_Relic requiresRelic() const { return _requiresRelic; }

  StatModifier multipliedBy(int stacks) const;
  ModifierInstance getModifierInstance(int level, bool includedInBaseValue) const;

 private:
  std::string _id;
  E_Type _type = E_Type::Additive;
  Stat _value;
  bool _shouldSkipEventTriggering = false;
  bool _includedInBaseValue = false;
  E_Relic _requiresRelic = E_Relic::INVALID;
};

}  // namespace N_game
