#pragma once

#include "engine/animation/AnimationClip.h"

namespace engine {

// What an animator's bool or number must be: true, 3, ">0.5" or "<0.5".
struct AnimatorTest {
  void read(const Value&, Reader&);
  bool holds(float value) const;

  enum class Kind { Equal, More, Less } kind = Kind::Equal;
  float value = 0;
};

// Leads to another state as soon as all that it names is so.
struct AnimatorTransition {
  static void describe(Describe<AnimatorTransition>&);

  std::string to;
  std::string on;                            // a trigger, used up by this
  std::map<std::string, AnimatorTest> when;  // by the names of bools and numbers
  bool atEnd = false;                        // when the clip, or a loop of it, has ended
};

struct AnimatorState {
  static void describe(Describe<AnimatorState>&);

  std::string name;
  const AnimationClip* clip = nullptr;
  float speed = 1;
  std::string time;  // names a number, 0 to 1, that says how far the clip is
  float blend = 0;   // seconds from what stood there into the clip
  std::vector<AnimatorTransition> next;
};

// The states that an animator can be in. It begins in the first.
class AnimatorDefinition final : public Asset {
 public:
  static void describe(Describe<AnimatorDefinition>&);

  std::vector<AnimatorState> states;
  // From every state. Into the one that it is in only by a trigger: that starts it again.
  std::vector<AnimatorTransition> any;

  static constexpr std::size_t none = -1;
  std::size_t find(std::string_view state) const;
  const AnimationClip* clipOf(std::string_view state) const;  // none for an unknown state

 private:
  void check(const Value& where) const;
};

}  // namespace engine
