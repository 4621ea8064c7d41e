#include "engine/animation/AnimationPlayer.h"

#include "engine/system/Log.h"

namespace engine {

static const Registered<AnimationPlayer> registered{"AnimationPlayer"};

void AnimationPlayer::describe(Describe<AnimationPlayer>& type) {
  type.base<Component>()
      .field("clips", &AnimationPlayer::_clips)
      .field("playsOnStart", &AnimationPlayer::_playsOnStart)
      .field("speed", &AnimationPlayer::_speed)
      .method("play",
              static_cast<bool (AnimationPlayer::*)(const std::string&)>(&AnimationPlayer::play))
      .method("playDefault", &AnimationPlayer::playDefault)
      .method("stop", &AnimationPlayer::stop)
      .method("setSpeed", &AnimationPlayer::setSpeed)
      .frameOrder(FrameOrder::Animation)
      .check<&AnimationPlayer::check>();
}

void AnimationPlayer::check(const Value& where) const {
  for (const AnimationClip* clip : _clips) {
    if (!clip) where.fail("a clip is missing");
    clip->checkOn(object(), where);
  }
}

void AnimationPlayer::onEnabled() {
  if (_playsOnStart && !isPlaying()) playDefault();
}

const std::vector<std::unique_ptr<ClipState>>& AnimationPlayer::states() {
  if (_states.empty()) {
    for (const AnimationClip* clip : _clips) {
      _states.push_back(std::make_unique<ClipState>(clip));
    }
  }
  return _states;
}

ClipState* AnimationPlayer::state(std::string_view clip) {
  for (const auto& state : states()) {
    if (state->clip()->name() == clip) return state.get();
  }
  return nullptr;
}

bool AnimationPlayer::play(const std::string& clip) {
  ClipState* known = state(clip);
  if (known) {
    play(*known);
  } else {
    log().warning("\"" + object().name() + "\" has no clip \"" + clip + "\"");
  }
  return known != nullptr;
}

void AnimationPlayer::play(const AnimationClip& clip) {
  ClipState* known = state(clip.name());
  play(known ? *known : *_states.emplace_back(std::make_unique<ClipState>(&clip)));
}

void AnimationPlayer::play(ClipState& state) {
  for (const auto& other : _states) {
    if (other.get() == &state || !other->isEnabled) continue;
    other->isEnabled = false;
    other->setNormalizedTime(0);
  }
  if (state.isEnabled) return;
  state.setNormalizedTime(0);
  state.weight = 1;
  state.isEnabled = true;
}

void AnimationPlayer::playDefault() {
  if (!states().empty()) play(*_states.front());
}

void AnimationPlayer::stop() {
  for (const auto& state : _states) {
    state->isEnabled = false;
    state->setNormalizedTime(0);
  }
}

bool AnimationPlayer::isPlaying() const {
  return std::any_of(_states.begin(), _states.end(), [](auto& state) { return state->isEnabled; });
}

bool AnimationPlayer::isPlaying(std::string_view clip) const {
  return std::any_of(_states.begin(), _states.end(), [&](auto& state) {
    return state->isEnabled && state->clip()->name() == clip;
  });
}

void AnimationPlayer::sample() {
  for (const auto& state : _states) {
    if (!state->isEnabled || state->weight <= 0) continue;
    state->bind(_pose, object());
    state->mixInto(_pose);
  }
  _pose.show();
}

void AnimationPlayer::onFrame(float time) {
  if (!isPlaying()) return;
  for (const auto& state : _states) {
    if (state->isEnabled) state->advance(time * _speed);
  }
  sample();
  for (std::size_t i = 0; i < _states.size() && lifeKey().isAlive(); ++i) {
    if (_states[i]->isEnabled) _states[i]->callEvents(*this);
  }
}

}  // namespace engine
