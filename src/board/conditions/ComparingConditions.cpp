// Conditions that compare two values. Each is read from the event, or authored where the event has
// none.

#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegDefinition.h"
#include "heroes/abilities/Ability.h"
#include "heroes/stats/IStatCollection.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

template <class T>
T getValue(const BoardEventContext& context, const ContextKey& key, const T& constant) {
  return key.isEmpty() ? constant : context.get<T>(key).value_or(constant);
}

// The context keeps assets of every class as plain `Asset` pointers.
template <std::derived_from<engine::Asset> T>
const engine::Asset* getValue(const BoardEventContext& context, const ContextKey& key,
                              const T* constant) {
  return getValue<const engine::Asset*>(context, key, constant);
}

// --- Equal

template <class T>
class ConditionGenericEquals final : public Condition {
 public:
  static void describe(engine::Describe<ConditionGenericEquals>& type) {
    type.template base<Condition>()
        .field("leftKey", &ConditionGenericEquals::_leftKey)
        .field("left", &ConditionGenericEquals::_left)
        .field("rightKey", &ConditionGenericEquals::_rightKey)
        .field("right", &ConditionGenericEquals::_right);
  }
  bool evaluate(const BoardEventContext& context) const override {
    return getValue(context, _leftKey, _left) == getValue(context, _rightKey, _right);
  }

 private:
  ContextKey _leftKey;
  T _left{};
  ContextKey _rightKey;
  T _right{};
};
const engine::Registered<ConditionGenericEquals<int>> registered{"ConditionIntEquals"};
const engine::Registered<ConditionGenericEquals<bool>> registered{"ConditionBoolEquals"};
const engine::Registered<ConditionGenericEquals<std::string>> registered{"ConditionStringEquals"};
const engine::Registered<ConditionGenericEquals<E_DamageType>> registered{
    "ConditionDamageTypeEquals"};

const engine::Registered<ConditionGenericEquals<const Ability*>> registered{
    "ConditionAbilityEquals"};
const engine::Registered<ConditionGenericEquals<const BuffDefinition*>> registered{
    "ConditionBuffEquals"};
const engine::Registered<ConditionGenericEquals<const PegDefinition*>> registered{
    "ConditionPegDefinitionEquals"};

// What lives on the board can't be authored, only named.
template <class T>
class ConditionObjectEquals final : public Condition {
 public:
  static void describe(engine::Describe<ConditionObjectEquals>& type) {
    type.template base<Condition>()
        .required("leftKey", &ConditionObjectEquals::_leftKey)
        .required("rightKey", &ConditionObjectEquals::_rightKey);
  }
  bool evaluate(const BoardEventContext& context) const override {
    return find(context, _leftKey) == find(context, _rightKey);
  }
  const ContextKey* onlyFor() const override {
    if constexpr (!std::is_same_v<T, BoardActor>) return nullptr;
    if (_leftKey == ContextNamespace::KEY_SELF && _rightKey.isPlain()) return &_rightKey;
    if (_rightKey == ContextNamespace::KEY_SELF && _leftKey.isPlain()) return &_leftKey;
    return nullptr;
  }
  bool holdsForAllOfSelf() const override {
    const ContextKey* whom = onlyFor();
    return whom && *whom == ContextNamespace::KEY_TARGET;
  }

 private:
  static T* find(const BoardEventContext& context, const ContextKey& key) {
    if constexpr (std::is_same_v<T, BoardActor>) return context.getActor(key);  // the fast way
    return context.getObject<T>(key);
  }

  ContextKey _leftKey;
  ContextKey _rightKey;
};
const engine::Registered<ConditionObjectEquals<BoardActor>> registered{"ConditionActorEquals"};
const engine::Registered<ConditionObjectEquals<EnginePhysicsObject>> registered{
    "ConditionPhysicsEquals"};

// --- More or less

ENGINE_ENUM(E_RelationType, int, INVALID, LessThan, LessThanEqual, Equal, GreaterThan,
            GreaterThanEqual, COUNT)

// What counts as equal is for each condition to say.
template <class T>
bool holds(E_RelationType relation, T left, T right, bool areEqual) {
  switch (relation) {
    case E_RelationType::LessThan:
      return left < right;
    case E_RelationType::LessThanEqual:
      return left <= right;
    case E_RelationType::Equal:
      return areEqual;
    case E_RelationType::GreaterThan:
      return left > right;
    case E_RelationType::GreaterThanEqual:
      return left >= right;
    default:
      return false;
  }
}

template <class T>
class ConditionRelationGeneric final : public Condition {
 public:
  static void describe(engine::Describe<ConditionRelationGeneric>& type) {
    using Self = ConditionRelationGeneric;
    type.template base<Condition>()
        .field("leftKey", &Self::_leftKey)
        .field("left", &Self::_left)
        .required("relationType", &Self::_relationType)
        .field("rightKey", &Self::_rightKey)
        .field("right", &Self::_right);
    if constexpr (std::is_floating_point_v<T>) type.field("epsilon", &Self::_epsilon);
  }
  bool evaluate(const BoardEventContext& context) const override {
    const T left = getValue(context, _leftKey, _left);
    const T right = getValue(context, _rightKey, _right);
    return holds(_relationType, left, right, areEqual(left, right));
  }

 private:
  bool areEqual(T left, T right) const {
    if constexpr (std::is_floating_point_v<T>) return std::abs(left - right) <= _epsilon;
    return left == right;
  }

  ContextKey _leftKey;
  T _left{};
  E_RelationType _relationType = E_RelationType::INVALID;
  ContextKey _rightKey;
  T _right{};
  float _epsilon = 0.0001f;  // of fractions: what still counts as equal
};
const engine::Registered<ConditionRelationGeneric<int>> registered{"ConditionRelationInt"};
const engine::Registered<ConditionRelationGeneric<float>> registered{"ConditionRelationFloat"};

ENGINE_ENUM(E_ResourceType, int, INVALID, CurrentHealth, CurrentMana, CurrentPercentHealth,
            CurrentPercentMana, COUNT)

// Within a change of health or mana it goes by the value after the change.
class ConditionResourceRelation final : public Condition {
 public:
  static void describe(engine::Describe<ConditionResourceRelation>& type) {
    using Self = ConditionResourceRelation;
    type.base<Condition>()
        .required("actorKey", &Self::_actorKey)
        .required("resourceType", &Self::_resourceType)
        .required("relationType", &Self::_relationType)
        .field("resourceKey", &Self::_resourceKey)
        .field("resourceValue", &Self::_resourceValue);
  }
  bool evaluate(const BoardEventContext& context) const override {
    if (!context.ContainsKey(_actorKey)) return false;
    std::optional<float> amount = fromEvent(context);
    if (!amount) {
      const BoardActor* actor = context.getActor(_actorKey);
      if (!actor) return false;
      amount = fromActor(*actor);
    }
    const float threshold = getValue(context, _resourceKey, _resourceValue);
    return holds(_relationType, *amount, threshold, std::abs(*amount - threshold) < 0.001f);
  }

 private:
  bool isPercent() const {
    return _resourceType == E_ResourceType::CurrentPercentHealth ||
           _resourceType == E_ResourceType::CurrentPercentMana;
  }

  std::optional<float> fromEvent(const BoardEventContext& context) const {
    return context.get<float>(isPercent() ? ContextNamespace::KEY_FINALVALUEPERCENT
                                          : ContextNamespace::KEY_FINALVALUE);
  }

  float fromActor(const BoardActor& actor) const {
    const auto percentOf = [&](float value, Stat::E_Type most) {
      const IStatCollection* stats = actor.statCollection();
      return stats ? value * 100 / stats->getStatValue(most) : 0;
    };
    switch (_resourceType) {
      case E_ResourceType::CurrentHealth:
        return actor.health();
      case E_ResourceType::CurrentMana:
        return actor.mana();
      case E_ResourceType::CurrentPercentHealth:
        return percentOf(actor.health(), Stat::E_Type::MaxHealth);
      case E_ResourceType::CurrentPercentMana:
        return percentOf(actor.mana(), Stat::E_Type::MaxMana);
      default:
        return -1;
    }
  }

  ContextKey _actorKey;
  E_ResourceType _resourceType = E_ResourceType::INVALID;
  E_RelationType _relationType = E_RelationType::INVALID;
  ContextKey _resourceKey;
  float _resourceValue = 0;
};
const engine::Registered<ConditionResourceRelation> registered{"ConditionResourceRelation"};

}  // namespace
}  // namespace N_game
