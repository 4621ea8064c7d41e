#pragma once

#include <span>

#include "engine/animation/Pose.h"

namespace engine {

// A clip on one object: how far it is, and whether it shows.
class ClipState {
 public:
  explicit ClipState(const AnimationClip* clip) : _clip(clip) {}  // none: a moment without motion

  const AnimationClip* clip() const { return _clip; }

  bool isEnabled = false;  // a clip played once ends that itself, and what it moved stays
  float weight = 1;
  float speed = 1;

  // 0 at the clip's start and 1 at its end; a looping one counts on. Setting it leaves the events
  // before that moment out, and the next frame shows just that moment.
  float normalizedTime() const { return static_cast<float>(_time); }
  void setNormalizedTime(float time);
  bool isAtEnd() const { return !loops() && _time >= 1; }
  bool hasPassed() const { return _hasPassed; }  // in this frame the clip, or a loop of it, ended

  void advance(float seconds);
  void advanceTo(float time);  // normalised; events on the way are called

  void bind(Pose& pose, SceneObject& object);
  void mixInto(Pose& pose) const { pose.mix(_strands, clipTime(), weight); }
  bool isAsShown(const Pose& pose) const { return pose.isAsShown(_strands); }

  // Calls each event that the time has reached, once. They may do anything to the owner.
  void callEvents(const Component& owner);

 private:
  bool loops() const { return _clip && _clip->loops; }
  float length() const { return _clip ? _clip->length : 0; }
  float clipTime() const;
  double timeOf(const AnimationEvent& event) const;
  void startNextPass();
  std::span<const AnimationEvent> takeEvents();

  const AnimationClip* _clip;
  Pose::Strands _strands;
  bool _isBound = false;

  double _time = 0;  // normalised
  bool _wasSet = false;
  bool _hasPassed = false;
  double _pass = 0;  // that of the next event
  std::size_t _nextEvent = 0;
};

}  // namespace engine
