#include "engine/sound/SoundSource.h"

#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundGroup.h"

namespace engine {

void SoundSource::describe(Describe<SoundSource>& type) {
  type.base<Component>()
      .field("clip", &SoundSource::_clip)
      .field("group", &SoundSource::_group)
      .field("loops", &SoundSource::_loops)
      .field("playsOnStart", &SoundSource::_playsOnStart)
      .field("volume", &SoundSource::_volume)
      .field("pitch", &SoundSource::_pitch)
      .field("priority", &SoundSource::_priority)
      .method("play", &SoundSource::play)
      .method("playClip", &SoundSource::playClip)
      .method("stop", &SoundSource::stop)
      .method("setVolume", &SoundSource::setVolume)
      .method("setPitch", &SoundSource::setPitch);
}
static const Registered<SoundSource> registered{"SoundSource"};

void SoundSource::onEnabled() {
  if (_playsOnStart) play();
}

void SoundSource::play() {
  stop();
  SoundMixer& mixer = services().sound.mixer();
  if (!_clip || _clip->length() <= 0 || !isRunning() || mixer.isCrowded(*_clip)) return;
  _take = &_clip->nextTake(current().content());
  _isPlaying = true;
  mixer.add(*this);
}

void SoundSource::playClip(const SoundClip* clip) {
  setClip(clip);
  play();
}

void SoundSource::setClip(const SoundClip* clip) {
  if (clip != _clip) stop();
  _clip = clip;
}

void SoundSource::stop() {
  hush(services().sound);
  _isPlaying = false;
  _seconds = 0;
}

void SoundSource::hush(SoundDevice& device) {
  if (_voice) device.stop(std::exchange(_voice, 0));
}

void SoundSource::goOnHeard(SoundDevice& device, const VoiceTone& group) {
  const VoiceTone tone{_volume * group.gain, _pitch * group.pitch, group.treble, _loops};
  if (!_voice) {
    _voice = device.play(*_take, tone, _seconds);
  } else if (device.isPlaying(_voice)) {
    _seconds = device.secondsOf(_voice);
    device.change(_voice, tone);
  } else {
    _voice = 0;
    _isPlaying = _loops;  // a loop ends only with the device, and may come back with it
  }
}

void SoundSource::goOnUnheard(SoundDevice& device, float time) {
  hush(device);
  _seconds += time * _pitch;
  if (_seconds < _take->length()) return;
  _isPlaying = _loops;
  _seconds = std::fmod(_seconds, _take->length());
}

}  // namespace engine
