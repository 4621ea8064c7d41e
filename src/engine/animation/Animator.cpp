#include "engine/animation/Animator.h"

#include "engine/system/Log.h"

namespace engine {

static const Registered<Animator> registered{"Animator"};

void Animator::describe(Describe<Animator>& type) {
  type.base<Component>()
      .required("definition", &Animator::_definition)
      .field("speed", &Animator::_speed)
      .method("play", &Animator::playState)
      .method("setTrigger", &Animator::setTrigger)
      .method("resetTrigger", &Animator::resetTrigger)
      .method("setBool", &Animator::turnOn)
      .method("clearBool", &Animator::turnOff)
      .method("setSpeed", &Animator::setSpeed)
      .frameOrder(FrameOrder::Animation)
      .check<&Animator::check>();
}

void Animator::check(const Value& where) const {
  if (!_definition) where.fail("an animator needs its definition");
  for (const AnimatorState& state : _definition->states) {
    if (state.clip) state.clip->checkOn(object(), where);
  }
}

void Animator::makeStates() {
  if (!_states.empty() || !_definition) return;
  for (const AnimatorState& state : _definition->states) {
    _states.emplace_back(state.clip).speed = state.speed;
  }
}

void Animator::play(const std::string& state, float time) {
  makeStates();
  const std::size_t found = _definition ? _definition->find(state) : AnimatorDefinition::none;
  if (found == AnimatorDefinition::none) {
    log().warning("\"" + object().name() + "\" has no animator state \"" + state + "\"");
    return;
  }
  _beginsAgain = false;
  if (found != _current || time != goOn) enter(found, time);
}

void Animator::enter(std::size_t state, float time) {
  _rests = false;
  _states[_current].setNormalizedTime(0);  // so that its clip calls no more events
  _current = state;
  _states[state].setNormalizedTime(time);
  _pose.blend(_definition->states[state].blend);
}

const std::string& Animator::state() const {
  static const std::string none;
  return _definition ? _definition->states[_current].name : none;
}

float Animator::normalizedTime() const {
  return _states.empty() ? 0 : _states[_current].normalizedTime();
}

const AnimationClip* Animator::clip() const {
  return _definition ? _definition->states[_current].clip : nullptr;
}

void Animator::setTrigger(const std::string& name) {
  _rests = false;
  if (std::find(_triggers.begin(), _triggers.end(), name) == _triggers.end()) {
    _triggers.push_back(name);
  }
}

void Animator::resetTrigger(const std::string& name) { std::erase(_triggers, name); }

void Animator::setNumber(const std::string& name, float value) {
  if (value != getNumber(name)) _rests = false;
  for (auto& [known, number] : _numbers) {
    if (known == name) {
      number = value;
      return;
    }
  }
  _numbers.emplace_back(name, value);
}

float Animator::getNumber(std::string_view name) const {
  for (const auto& [known, number] : _numbers) {
    if (known == name) return number;
  }
  return 0;
}

void Animator::onEnabled() {
  makeStates();
  if (std::exchange(_beginsAgain, false)) enter(0, 0);
}

void Animator::onDisabled() {
  if (object().isActiveInScene()) return;  // only this component, which goes on later
  _beginsAgain = true;
  _triggers.clear();
}

// Most animators stay at the end of a clip. They have work only if something else moves what they
// hold.
void Animator::onFrame(float time) {
  if (_states.empty() || (_rests && _states[_current].isAsShown(_pose))) return;
  const bool isStill =
      _states[_current].isAtEnd() && _states[_current].hasPassed() && !_pose.isBlending();
  _rests = true;
  followTransitions();
  ClipState& state = _states[_current];
  const std::string& number = _definition->states[_current].time;
  if (number.empty()) {
    state.advance(time * _speed);
  } else {
    state.advanceTo(getNumber(number));
  }
  state.bind(_pose, object());
  state.mixInto(_pose);
  _pose.show();
  _pose.advance(time * _speed);
  state.callEvents(*this);
  _rests &= isStill;
}

void Animator::followTransitions() {
  if (!follow(_definition->any, true)) follow(_definition->states[_current].next, false);
}

bool Animator::follow(const std::vector<AnimatorTransition>& transitions, bool isFromAny) {
  for (const AnimatorTransition& transition : transitions) {
    if (!applies(transition)) continue;
    const std::size_t to = _definition->find(transition.to);
    if (isFromAny && to == _current && transition.on.empty()) continue;
    resetTrigger(transition.on);
    enter(to, 0);
    return true;
  }
  return false;
}

bool Animator::applies(const AnimatorTransition& transition) const {
  if (transition.atEnd && !_states[_current].hasPassed()) return false;
  if (!transition.on.empty() &&
      std::find(_triggers.begin(), _triggers.end(), transition.on) == _triggers.end()) {
    return false;
  }
  return std::all_of(transition.when.begin(), transition.when.end(),
                     [&](const auto& entry) { return entry.second.holds(getNumber(entry.first)); });
}

}  // namespace engine
