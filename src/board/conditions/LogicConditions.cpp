// Conditions made of others.

#include "board/events/Condition.h"
#include "engine/data/Describe.h"

namespace N_game {
namespace {

using Conditions = std::vector<const Condition*>;

void checkAll(const Conditions& conditions, const engine::Value& where) {
  for (const Condition* condition : conditions) {
    if (!condition) where.fail("a condition is missing");
  }
}

class ConditionTrue final : public Condition {
 public:
  static void describe(engine::Describe<ConditionTrue>& type) { type.base<Condition>(); }
  bool evaluate(const BoardEventContext&) const override { return true; }
  bool holdsForAllOfSelf() const override { return true; }
};
const engine::Registered<ConditionTrue> registered{"ConditionTrue"};

class ConditionNot final : public Condition {
 public:
  static void describe(engine::Describe<ConditionNot>& type) {
    type.base<Condition>()
        .required("condition", &ConditionNot::_condition)
        .check<&ConditionNot::check>();
  }
  bool evaluate(const BoardEventContext& context) const override {
    return !_condition->evaluate(context);
  }

 private:
  void check(const engine::Value& where) const { checkAll({_condition}, where); }

  const Condition* _condition = nullptr;
};
const engine::Registered<ConditionNot> registered{"ConditionNot"};

// Two or more
class ConditionGroup : public Condition {
 public:
  static void describe(engine::Describe<ConditionGroup>& type) {
    type.base<Condition>()
        .required("left", &ConditionGroup::_left)
        .required("right", &ConditionGroup::_right)
        .field("additionalConditions", &ConditionGroup::_additionalConditions)
        .check<&ConditionGroup::check>();
  }

 protected:
  // Whether one of them, in order, gives this answer.
  bool hasAnswer(bool answer, const BoardEventContext& context) const {
    const auto gives = [&](const Condition* one) { return one->evaluate(context) == answer; };
    return gives(_left) || gives(_right) ||
           std::any_of(_additionalConditions.begin(), _additionalConditions.end(), gives);
  }

  const Condition* left() const { return _left; }
  const Condition* right() const { return _right; }

 private:
  void check(const engine::Value& where) const {
    checkAll({_left, _right}, where);
    checkAll(_additionalConditions, where);
  }

  const Condition* _left = nullptr;
  const Condition* _right = nullptr;
  Conditions _additionalConditions;
};

class ConditionAnd final : public ConditionGroup {
 public:
  static void describe(engine::Describe<ConditionAnd>& type) { type.base<ConditionGroup>(); }
  bool evaluate(const BoardEventContext& context) const override {
    return !hasAnswer(false, context);
  }
  const ContextKey* onlyFor() const override {
    const ContextKey* key = left()->onlyFor();
    return key ? key : right()->onlyFor();
  }
};
const engine::Registered<ConditionAnd> registered{"ConditionAnd"};

class ConditionOr final : public ConditionGroup {
 public:
  static void describe(engine::Describe<ConditionOr>& type) { type.base<ConditionGroup>(); }
  bool evaluate(const BoardEventContext& context) const override {
    return hasAnswer(true, context);
  }
};
const engine::Registered<ConditionOr> registered{"ConditionOr"};

}  // namespace
}  // namespace N_game
