#pragma once

#include <limits>

#include "engine/animation/AnimatedValue.h"
#include "engine/data/Calls.h"

namespace engine {

// Moves one value below the object that plays the clip.
struct AnimationTrack {
  static void describe(Describe<AnimationTrack>&);

  std::string path;  // from the playing object: "", "Body/Arm"
  AnimatedProperty property;
  KeyedCurve keys;        // by seconds
  bool adds = false;      // to the value as authored; a scale grows by that part of itself
  bool optional = false;  // it is no mistake when there is nothing to move
};

// { "at": 0.4, "do": "BallLauncher.signalHeroLoadComplete" }, by default at the clip's end. The
// call is made on the playing object, or one below it by "to".
struct AnimationEvent {
  void read(const Value&, Reader&);

  float at = std::numeric_limits<float>::infinity();
  AuthoredCall call;
};

// How things move over a length of time. One clip serves many objects.
class AnimationClip final : public Asset {
 public:
  static void describe(Describe<AnimationClip>&);

  float length = 0;  // seconds; 0 only for a pose
  bool loops = false;
  std::vector<AnimationTrack> tracks;
  std::vector<AnimationEvent> events;  // by rising time

  // Whether one of its events calls this method. For checks of content.
  bool calls(std::string_view type, std::string_view method) const;

  // Fails when something that the clip moves or calls is not there.
  void checkOn(SceneObject& object, const Value& where) const;

 private:
  void check(const Value& where) const;
};

}  // namespace engine
