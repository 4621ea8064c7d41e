#pragma once

#include "engine/animation/AnimationClip.h"

namespace engine {

// The values below one object that its clips move. Clips are mixed in, then all of it is shown at
// once. What no clip moves any more stays as it is.
class Pose {
 public:
  struct Strand {  // one value that one track moves
    const AnimationTrack* track;
    std::size_t value;
  };
  using Strands = std::vector<Strand>;

  // Looks up what a clip moves. What is not there is left out.
  Strands bind(SceneObject& object, const AnimationClip& clip);

  void mix(const Strands& strands, float time, float weight);
  void show();
  bool isAsShown(const Strands& strands) const;  // nobody has moved any of it since

  // Over so many seconds, the pose that is seen now passes into what the clips show from here on.
  void blend(float seconds);
  void advance(float seconds) { _blended += seconds; }
  bool isBlending() const { return _blended < _blendTime; }

 private:
  struct Moved {
    AnimatedValue value;
    float own = 0;                                          // without what clips add
    float shown = std::numeric_limits<float>::quiet_NaN();  // another value: the game has moved it
    float start = 0;                                        // of the blending
    int blending = 0;
    bool isMixed = false;
    float mixed = 0;
    float adding = 0;
  };

  void begin(Moved& moved);
  void show(Moved& moved);

  std::vector<Moved> _values;
  int _blending = 0;  // how many there have been
  float _blendTime = 0;
  float _blended = 0;
};

}  // namespace engine
