#pragma once

#include "engine/objects/Component.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

class SoundClip;
class SoundGroup;

// Plays one clip at a time, as long as its object is active. When voices run short it goes on
// unheard, and is heard again where it then is.
class SoundSource final : public Component {
 public:
  static void describe(Describe<SoundSource>&);

  void play();  // from the beginning
  void playClip(const SoundClip* clip);
  void stop();
  bool isPlaying() const { return _isPlaying; }
  float seconds() const { return _seconds; }  // into the clip

  const SoundClip* clip() const { return _clip; }
  void setClip(const SoundClip* clip);  // another one ends what plays
  const SoundGroup* group() const { return _group; }
  void setGroup(const SoundGroup* group) { _group = group; }
  void setLoops(bool loops) { _loops = loops; }
  float volume() const { return _volume; }
  void setVolume(float volume) { _volume = volume; }
  float pitch() const { return _pitch; }
  void setPitch(float pitch) { _pitch = pitch; }
  int priority() const { return _priority; }
  void setPriority(int priority) { _priority = priority; }

 protected:
  void onEnabled() override;
  void onDisabled() override { stop(); }

 private:
  friend class SoundMixer;
  void goOnHeard(SoundDevice& device, const VoiceTone& group);
  void goOnUnheard(SoundDevice& device, float time);
  void hush(SoundDevice& device);

  // Authored
  const SoundClip* _clip = nullptr;
  const SoundGroup* _group = nullptr;
  bool _loops = false;
  bool _playsOnStart = true;
  float _volume = 1;
  float _pitch = 1;     // 2 is an octave up and twice as fast
  int _priority = 128;  // the lower, the longer it is heard when voices run short

  // Running
  const SoundClip* _take = nullptr;  // of the clip
  bool _isPlaying = false;
  float _seconds = 0;
  SoundDevice::Voice _voice = 0;
};

}  // namespace engine
