#include "engine/animation/AnimatorDefinition.h"

namespace engine {

static const Registered<AnimatorDefinition> registered{"AnimatorDefinition"};

void AnimatorTest::read(const Value& from, Reader&) {
  if (from.kind() == Value::Kind::Bool) {
    value = from.asBool();
  } else if (from.kind() == Value::Kind::Number) {
    value = static_cast<float>(from.asNumber());
  } else {
    const std::string_view text = from.asText();
    const char* end = text.data() + text.size();
    kind = text.starts_with('>') ? Kind::More : Kind::Less;
    const bool isKnown = text.starts_with('>') || text.starts_with('<');
    if (!isKnown || std::from_chars(text.data() + 1, end, value).ptr != end || text.size() < 2) {
      from.fail("expected true, false, a number, or one such as \">0.5\" or \"<0.5\"");
    }
  }
}

bool AnimatorTest::holds(float other) const {
  return kind == Kind::Equal ? other == value : kind == Kind::More ? other > value : other < value;
}

void AnimatorTransition::describe(Describe<AnimatorTransition>& type) {
  type.required("to", &AnimatorTransition::to)
      .field("on", &AnimatorTransition::on)
      .field("when", &AnimatorTransition::when)
      .field("atEnd", &AnimatorTransition::atEnd);
}

void AnimatorState::describe(Describe<AnimatorState>& type) {
  type.required("name", &AnimatorState::name)
      .field("clip", &AnimatorState::clip)
      .field("speed", &AnimatorState::speed)
      .field("time", &AnimatorState::time)
      .field("blend", &AnimatorState::blend)
      .field("next", &AnimatorState::next);
}

void AnimatorDefinition::describe(Describe<AnimatorDefinition>& type) {
  type.base<Asset>()
      .required("states", &AnimatorDefinition::states)
      .field("any", &AnimatorDefinition::any)
      .check<&AnimatorDefinition::check>();
}

std::size_t AnimatorDefinition::find(std::string_view state) const {
  for (std::size_t i = 0; i < states.size(); ++i) {
    if (states[i].name == state) return i;
  }
  return none;
}

const AnimationClip* AnimatorDefinition::clipOf(std::string_view state) const {
  const std::size_t found = find(state);
  return found == none ? nullptr : states[found].clip;
}

void AnimatorDefinition::check(const Value& where) const {
  if (states.empty()) where.fail("an animator needs a state");
  const auto checkAll = [&](const std::vector<AnimatorTransition>& transitions) {
    for (const AnimatorTransition& transition : transitions) {
      if (find(transition.to) == none) where.fail("there is no state \"" + transition.to + "\"");
      if (transition.on.empty() && transition.when.empty() && !transition.atEnd) {
        where.fail("nothing leads to \"" + transition.to +
                   "\": give \"on\", \"when\" or \"atEnd\"");
      }
    }
  };
  checkAll(any);
  for (std::size_t i = 0; i < states.size(); ++i) {
    if (find(states[i].name) != i) where.fail("there are two states \"" + states[i].name + "\"");
    checkAll(states[i].next);
  }
}

}  // namespace engine
