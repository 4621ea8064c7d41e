#pragma once

#include "engine/animation/AnimatorDefinition.h"
#include "engine/animation/ClipState.h"

namespace engine {

// Goes through the states of its definition by triggers, bools and numbers. When its object is
// activated again it begins in the first state; bools and numbers stay.
class Animator final : public Component {
 public:
  static void describe(Describe<Animator>&);

  // Goes into a state at once. If it is in that state already, nothing changes, even at the clip's
  // end; but with a time (normalised), the clip always starts there.
  static constexpr float goOn = -std::numeric_limits<float>::infinity();
  void play(const std::string& state, float time = goOn);

  const AnimatorDefinition* definition() const { return _definition; }
  const std::string& state() const;
  bool isIn(std::string_view state) const { return this->state() == state; }
  float normalizedTime() const;  // counts on past 1 when the clip loops
  const AnimationClip* clip() const;

  void setTrigger(const std::string& name);  // stays until a transition uses it
  void resetTrigger(const std::string& name);
  void setBool(const std::string& name, bool value) { setNumber(name, value); }
  bool getBool(std::string_view name) const { return getNumber(name) != 0; }
  void setNumber(const std::string& name, float value);
  float getNumber(std::string_view name) const;  // 0 until it is set

  // How fast its time goes by beside the game's: the hook for a clock of the game's own. Triggers
  // and transitions work at 0 as well.
  float speed() const { return _speed; }
  void setSpeed(float speed) { _speed = speed; }

 protected:
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override;

 private:
  void playState(const std::string& state) { play(state); }
  void turnOn(const std::string& name) { setBool(name, true); }
  void turnOff(const std::string& name) { setBool(name, false); }
  void check(const Value& where) const;

  void makeStates();
  void enter(std::size_t state, float time);
  void followTransitions();
  bool applies(const AnimatorTransition& transition) const;
  bool follow(const std::vector<AnimatorTransition>& transitions, bool isFromAny);

  // Authored
  const AnimatorDefinition* _definition = nullptr;
  float _speed = 1;

  // Running
  std::vector<ClipState> _states;  // one for each of the definition's, in that order
  std::size_t _current = 0;
  bool _beginsAgain = false;
  bool _rests = false;  // at the end of its clip, until something stirs it
  std::vector<std::string> _triggers;
  std::vector<std::pair<std::string, float>> _numbers;
  Pose _pose;
};

}  // namespace engine
