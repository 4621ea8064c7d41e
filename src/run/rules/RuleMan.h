#pragma once

#include <functional>
#include <vector>

#include "engine/objects/Component.h"

namespace N_game {

class NodeDefinition;
class RuleDefinition;
struct NodeDefinitionOverrides;

// Holds the active rules of a run, and makes one value of what they say:
//   if (RuleMan::any(&RuleDefinition::noCushion, RuleMan::Here)) ...
// Rules are asked whenever the value is needed, since they come and go. Without a RuleMan there are
// none.
class RuleMan final : public engine::Component {
 public:
  // Some of a rule's fields count only in the rooms of its node. Special rooms are of no node.
  enum Scope { Everywhere, Here };

  static RuleMan* singleton() { return _singleton.get(); }

  void addActiveRule(const RuleDefinition* rule);  // once, however often it is added
  void removeRule(const RuleDefinition* rule);
  void resetActiveRules() { _activeRules.clear(); }

  // Each in its order, also those added on the way.
  template <class Visitor>
  static void forEachActiveRule(const Visitor& visitor, Scope scope = Everywhere);

  // Each takes a field, or a function of a rule.
  template <class Field>
  static bool any(const Field& field, Scope scope = Everywhere);
  template <class Field>
  static auto sum(const Field& field, Scope scope = Everywhere);
  template <class Field>
  static auto product(const Field& field, Scope scope = Everywhere);
  // The best of those above 0; 0 without any.
  template <class Field>
  static auto smallest(const Field& field, Scope scope = Everywhere);
  template <class Field>
  static auto largest(const Field& field, Scope scope = Everywhere);
  // Of the last rule that sets it, or none.
  template <class T>
  static const T* last(T RuleDefinition::* field, Scope scope = Everywhere);
  template <class T>
  static const T* last(bool RuleDefinition::* isSet, T RuleDefinition::* field,
                       Scope scope = Everywhere);
  // What the last rule puts in place of a node's own, or none.
  template <class T>
  static const T* replacementFor(const NodeDefinition& node, T NodeDefinitionOverrides::* field);

  static bool isWheelOfWoesEnabled();
  static bool isHeroHealthSet();  // a rule fixes his greatest health

 protected:
  void onCreated() override;

 private:
  template <class Value, class Field, class Join>
  static Value fold(Value value, const Field& field, Scope scope, const Join& join);
  template <class Field>
  using ValueOf = std::decay_t<std::invoke_result_t<Field, const RuleDefinition&>>;
  template <class T>
  static bool isSet(const T& value);
  static bool appliesToCurrentRoom(const RuleDefinition& rule);

  std::vector<const RuleDefinition*> _activeRules;
  static engine::Ref<RuleMan> _singleton;
};

template <class Visitor>
void RuleMan::forEachActiveRule(const Visitor& visitor, Scope scope) {
  if (!_singleton) return;
  const auto& rules = _singleton->_activeRules;
  for (std::size_t i = 0; i < rules.size(); ++i) {
    const RuleDefinition& rule = *rules[i];
    if (scope == Everywhere || appliesToCurrentRoom(rule)) visitor(rule);
  }
}

template <class Value, class Field, class Join>
Value RuleMan::fold(Value value, const Field& field, Scope scope, const Join& join) {
  forEachActiveRule(
      [&](const auto& rule) { value = join(value, static_cast<Value>(std::invoke(field, rule))); },
      scope);
  return value;
}

template <class Field>
bool RuleMan::any(const Field& field, Scope scope) {
  return fold(false, field, scope, std::logical_or<>());
}

template <class Field>
auto RuleMan::sum(const Field& field, Scope scope) {
  return fold(ValueOf<Field>(0), field, scope, std::plus<>());
}

template <class Field>
auto RuleMan::product(const Field& field, Scope scope) {
  return fold(ValueOf<Field>(1), field, scope, std::multiplies<>());
}

template <class Field>
auto RuleMan::smallest(const Field& field, Scope scope) {
  return fold(ValueOf<Field>(0), field, scope, [](auto best, auto value) {
    return value > 0 && (best == 0 || value < best) ? value : best;
  });
}

template <class Field>
auto RuleMan::largest(const Field& field, Scope scope) {
  return fold(ValueOf<Field>(0), field, scope,
              [](auto best, auto value) { return std::max(best, value); });
}

template <class T>
bool RuleMan::isSet(const T& value) {
  if constexpr (requires { value.empty(); }) {
    return !value.empty();
  } else if constexpr (requires { value.has_value(); }) {
    return value.has_value();
  } else {
    return value != T{};
  }
}

template <class T>
const T* RuleMan::last(T RuleDefinition::* field, Scope scope) {
  const T* found = nullptr;
  const auto visit = [&](const auto& rule) {
    if (isSet(rule.*field)) found = &(rule.*field);
  };
  forEachActiveRule(visit, scope);
  return found;
}

template <class T>
const T* RuleMan::last(bool RuleDefinition::* isSet, T RuleDefinition::* field, Scope scope) {
  const T* found = nullptr;
  const auto visit = [&](const auto& rule) {
    if (rule.*isSet) found = &(rule.*field);
  };
  forEachActiveRule(visit, scope);
  return found;
}

template <class T>
const T* RuleMan::replacementFor(const NodeDefinition& node, T NodeDefinitionOverrides::* field) {
  const T* found = nullptr;
  forEachActiveRule([&](const auto& rule) {
    for (const auto& change : rule.nodeDefDataOverrides) {
      if (change.nodeDefToOverride == &node && isSet(change.*field)) found = &(change.*field);
    }
  });
  return found;
}

}  // namespace N_game
