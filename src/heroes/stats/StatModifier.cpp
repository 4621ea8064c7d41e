#include "heroes/stats/StatModifier.h"

namespace N_game {

void StatModifier::describe(engine::Describe<StatModifier>& type) {
  type.required("id", &StatModifier::_id)
      .required("type", &StatModifier::_type)
      .required("value", &StatModifier::_value)
      .field("shouldSkipEventTriggering", &StatModifier::_shouldSkipEventTriggering)
      .field("includedInBaseValue", &StatModifier::_includedInBaseValue)
      .field("requiresRelic", &StatModifier::_requiresRelic);
}

StatModifier StatModifier::multipliedBy(int stacks) const {
  StatModifier modifier = *this;
  modifier._value.setBaseValue(_value.getValue(0) * static_cast<float>(stacks));
  return modifier;
}

StatModifierInstance StatModifier::getModifierInstance(int level, bool includedInBaseValue) const {
  return {_id, _type, _value.getNonFlooredValue(level), level, includedInBaseValue, _requiresRelic};
}

}  // namespace N_game
