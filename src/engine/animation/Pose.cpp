#include "engine/animation/Pose.h"

namespace engine {

Pose::Strands Pose::bind(SceneObject& object, const AnimationClip& clip) {
  Strands strands;
  for (const AnimationTrack& track : clip.tracks) {
    SceneObject* target = object.findPath(track.path);
    if (!target) continue;
    for (const AnimatedValue& value : track.property.on(*target)) {
      const auto known = std::find_if(_values.begin(), _values.end(),
                                      [&](const Moved& moved) { return moved.value == value; });
      strands.push_back({&track, static_cast<std::size_t>(known - _values.begin())});
      if (known == _values.end()) _values.push_back({value});
    }
  }
  return strands;
}

void Pose::mix(const Strands& strands, float time, float weight) {
  for (const Strand& strand : strands) {
    Moved& moved = _values[strand.value];
    if (!moved.value) continue;
    if (!moved.isMixed) begin(moved);
    const KeyedCurve& keys = strand.track->keys;
    const float value = moved.value.isSwitch() ? keys.heldAt(time) : keys.at(time);
    if (strand.track->adds) {
      moved.adding += value * weight;
    } else {
      moved.mixed += (value - moved.mixed) * weight;
    }
  }
}

// The game or another animation may move what a clip adds to: that clip then goes on from there.
// Only what they changed counts, for what is shown may be half-way between two clips.
void Pose::begin(Moved& moved) {
  const float now = moved.value.get();
  if (std::isnan(moved.shown) || moved.value.isSwitch()) {
    moved.own = now;
  } else if (now != moved.shown) {
    if (!moved.value.isScale()) {
      moved.own = moved.mixed + now - moved.shown;
    } else if (moved.shown != 0) {
      moved.own = moved.mixed * now / moved.shown;
    } else if (moved.adding != -1) {
      moved.own = now / (1 + moved.adding);
    }
  }
  if (moved.blending != _blending) {
    moved.blending = _blending;
    moved.start = now;
  }
  moved.shown = now;
  moved.isMixed = true;
  moved.mixed = moved.own;
  moved.adding = 0;
}

// Switches run hooks of the game, which may play or sample again: nothing here is held meanwhile.
void Pose::show() {
  for (std::size_t i = 0; i < _values.size(); ++i) {
    if (_values[i].isMixed) show(_values[i]);
  }
}

void Pose::show(Moved& moved) {
  moved.isMixed = false;
  if (!moved.value) return;
  float value =
      moved.value.isScale() ? moved.mixed * (1 + moved.adding) : moved.mixed + moved.adding;
  if (isBlending() && moved.value.blends()) {
    value = moved.start + (value - moved.start) * (_blended / _blendTime);
  }
  const AnimatedValue target = moved.value;
  if (target.isSwitch()) {
    moved.shown = value >= 0.5f;
    return target.set(value);
  }
  if (value == moved.shown) return;
  target.set(value);
  moved.shown = target.get();
}

bool Pose::isAsShown(const Strands& strands) const {
  return std::ranges::all_of(strands, [this](const Strand& strand) {
    const Moved& moved = _values[strand.value];
    return !moved.value || moved.value.get() == moved.shown;
  });
}

void Pose::blend(float seconds) {
  ++_blending;
  _blendTime = seconds;
  _blended = 0;
}

}  // namespace engine
