#include "engine/animation/ClipState.h"

namespace engine {

void ClipState::setNormalizedTime(float time) {
  _time = std::max(0.0f, time);
  if (!loops()) _time = std::min(_time, 1.0);
  _wasSet = true;
  _hasPassed = false;
  _pass = loops() ? std::floor(_time) : 0;
  _nextEvent = 0;
  if (!_clip) return;
  while (_nextEvent < _clip->events.size() && _pass + timeOf(_clip->events[_nextEvent]) < _time) {
    ++_nextEvent;
  }
  startNextPass();
}

// With a new pass, a loop calls all its events again.
void ClipState::startNextPass() {
  if (!_clip->loops || _nextEvent < _clip->events.size()) return;
  _nextEvent = 0;
  ++_pass;
}

void ClipState::advance(float seconds) {
  const double before = _time;
  if (!std::exchange(_wasSet, false)) {
    _time = length() > 0 ? _time + std::max(0.0f, seconds * speed) / length() : 1;
  }
  if (!loops()) _time = std::min(_time, 1.0);
  _hasPassed = isAtEnd() || std::floor(_time) > std::floor(before);
}

void ClipState::advanceTo(float time) {
  if (time < _time) setNormalizedTime(time);
  _wasSet = false;
  _time = loops() ? time : std::min(time, 1.0f);
  _hasPassed = isAtEnd();
}

float ClipState::clipTime() const {
  const double part = loops() ? _time - std::floor(_time) : _time;
  return static_cast<float>(part * length());
}

double ClipState::timeOf(const AnimationEvent& event) const {
  return event.at < _clip->length ? event.at / _clip->length : 1;
}

void ClipState::bind(Pose& pose, SceneObject& object) {
  if (_isBound || !_clip) return;
  _strands = pose.bind(object, *_clip);
  _isBound = true;
}

// Those of the next moment that the time has reached.
std::span<const AnimationEvent> ClipState::takeEvents() {
  if (_wasSet || !_clip || _nextEvent == _clip->events.size()) return {};
  const std::vector<AnimationEvent>& events = _clip->events;
  const std::size_t first = _nextEvent;
  const double moment = timeOf(events[first]);
  if (_pass + moment > _time) return {};
  while (_nextEvent < events.size() && timeOf(events[_nextEvent]) == moment) ++_nextEvent;
  const std::span taken(&events[first], _nextEvent - first);
  startNextPass();
  return taken;
}

// All calls of a moment are made, whatever the first of them does to the clip. The last ones find
// it ended, so that they can play it again.
void ClipState::callEvents(const Component& owner) {
  const LifeKey life = owner.lifeKey();
  for (auto events = takeEvents(); !events.empty(); events = takeEvents()) {
    if (isAtEnd() && timeOf(events.front()) >= 1) isEnabled = false;
    for (const AnimationEvent& event : events) {
      SceneObject* target = owner.object().findPath(event.call.path());
      if (target) event.call.invoke(*target);
      if (!life.isAlive()) return;
    }
  }
  if (isAtEnd() && !_wasSet) isEnabled = false;
}

}  // namespace engine
