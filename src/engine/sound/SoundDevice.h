#pragma once

#include <cstdint>
#include <map>

#include "engine/sound/SoundMixer.h"

namespace engine {

class SoundClip;

// Plays clips on voices. Which sources get them is the mixer's business.
class SoundDevice {
 public:
  using Voice = std::uint64_t;  // 0 is none

  virtual ~SoundDevice() = default;
  virtual Voice play(const SoundClip& clip, const VoiceTone& tone, float fromSeconds) = 0;
  virtual void change(Voice voice, const VoiceTone& tone) = 0;
  virtual void stop(Voice voice) = 0;
  virtual bool isPlaying(Voice voice) const = 0;
  virtual float secondsOf(Voice voice) const = 0;  // into its clip
  virtual int voiceCount() const = 0;

  SoundMixer& mixer() { return _mixer; }
  void frame(float time) {
    _mixer.frame(*this, time);
    advance(time);
  }

 protected:
  virtual void advance(float) {}

 private:
  SoundMixer _mixer;
};

// Makes no sound; its voices advance by frame time, so that rules about sound can be tested.
class SilentSound final : public SoundDevice {
 public:
  Voice play(const SoundClip& clip, const VoiceTone& tone, float fromSeconds) override;
  void change(Voice voice, const VoiceTone& tone) override;
  void stop(Voice voice) override { playing.erase(voice); }
  bool isPlaying(Voice voice) const override { return playing.contains(voice); }
  float secondsOf(Voice voice) const override;
  int voiceCount() const override { return voices; }

  struct Playing {
    const SoundClip* clip;
    VoiceTone tone;
    float seconds;
  };
  std::map<Voice, Playing> playing;
  int voices = 32;

 private:
  void advance(float time) override;

  Voice _last = 0;
};

}  // namespace engine
