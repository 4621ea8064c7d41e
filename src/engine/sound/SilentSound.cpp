#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

SoundDevice::Voice SilentSound::play(const SoundClip& clip, const VoiceTone& tone, float from) {
  playing[++_last] = {&clip, tone, from};
  return _last;
}

void SilentSound::change(Voice voice, const VoiceTone& tone) {
  if (const auto found = playing.find(voice); found != playing.end()) found->second.tone = tone;
}

float SilentSound::secondsOf(Voice voice) const {
  const auto found = playing.find(voice);
  return found == playing.end() ? 0 : found->second.seconds;
}

void SilentSound::advance(float time) {
  for (auto& [number, voice] : playing) {
    voice.seconds += time * voice.tone.pitch;
    const float length = voice.clip->length();
    if (voice.tone.loops && length > 0) voice.seconds = std::fmod(voice.seconds, length);
  }
  std::erase_if(playing, [](const auto& entry) {
    return !entry.second.tone.loops && entry.second.seconds >= entry.second.clip->length();
  });
}

}  // namespace engine
