#include "engine/sound/OpenAlSound.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <fcntl.h>
#include <unistd.h>

#include "engine/sound/SoundClip.h"
#include "engine/system/Log.h"

namespace engine {
namespace {

constexpr int mostVoices = 32;  // more than these at once are only noise

bool isBusy(ALuint source) {
  ALint state = AL_STOPPED;
  alGetSourcei(source, AL_SOURCE_STATE, &state);
  return state == AL_PLAYING;
}

// The system's sound libraries complain at length where there is no sound card; one line of ours
// is enough.
ALCdevice* openQuietly() {
  const int errors = dup(STDERR_FILENO);
  const int nowhere = ::open("/dev/null", O_WRONLY | O_CLOEXEC);
  if (errors >= 0 && nowhere >= 0) dup2(nowhere, STDERR_FILENO);
  ALCdevice* device = alcOpenDevice(nullptr);
  if (errors >= 0) dup2(errors, STDERR_FILENO);
  for (const int file : {errors, nowhere}) {
    if (file >= 0) close(file);
  }
  return device;
}

}  // namespace

std::unique_ptr<SoundDevice> OpenAlSound::open() {
  ALCdevice* device = openQuietly();
  ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (context) return std::unique_ptr<SoundDevice>(new OpenAlSound(device, context));
  if (device) alcCloseDevice(device);
  log().info("No sound device was found: the game is silent.");
  return std::make_unique<SilentSound>();
}

OpenAlSound::OpenAlSound(ALCdevice* device, ALCcontext* context)
    : _device(device), _context(context) {
  alcMakeContextCurrent(context);
  for (int i = 0; i < mostVoices; ++i) {
    ALuint source = 0;
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR) break;
    _speakers.push_back({source, 0});
  }
}

OpenAlSound::~OpenAlSound() {
  for (const Speaker& speaker : _speakers) alDeleteSources(1, &speaker.source);
  for (const auto& [clip, buffer] : _buffers) alDeleteBuffers(1, &buffer);
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(_context);
  alcCloseDevice(_device);
}

SoundDevice::Voice OpenAlSound::play(const SoundClip& clip, const VoiceTone& tone, float from) {
  for (Speaker& speaker : _speakers) {
    if (isBusy(speaker.source)) continue;
    speaker.voice = ++_lastVoice;
    alSourcei(speaker.source, AL_BUFFER, static_cast<ALint>(bufferOf(clip)));
    alSourcef(speaker.source, AL_SEC_OFFSET, from);
    change(speaker.voice, tone);
    alSourcePlay(speaker.source);
    return speaker.voice;
  }
  return 0;
}

void OpenAlSound::change(Voice voice, const VoiceTone& tone) {
  const Speaker* speaker = speakerOf(voice);
  if (!speaker) return;
  alSourcef(speaker->source, AL_GAIN, std::max(0.0f, tone.gain));
  alSourcef(speaker->source, AL_PITCH, std::max(0.01f, tone.pitch));
  alSourcei(speaker->source, AL_LOOPING, tone.loops ? AL_TRUE : AL_FALSE);
}

void OpenAlSound::stop(Voice voice) {
  if (const Speaker* speaker = speakerOf(voice)) alSourceStop(speaker->source);
}

bool OpenAlSound::isPlaying(Voice voice) const {
  const Speaker* speaker = speakerOf(voice);
  return speaker && isBusy(speaker->source);
}

float OpenAlSound::secondsOf(Voice voice) const {
  const Speaker* speaker = speakerOf(voice);
  ALfloat seconds = 0;
  if (speaker) alGetSourcef(speaker->source, AL_SEC_OFFSET, &seconds);
  return seconds;
}

const OpenAlSound::Speaker* OpenAlSound::speakerOf(Voice voice) const {
  const auto found = std::find_if(_speakers.begin(), _speakers.end(),
                                  [&](const Speaker& s) { return s.voice == voice; });
  return voice && found != _speakers.end() ? &*found : nullptr;
}

unsigned OpenAlSound::bufferOf(const SoundClip& clip) {
  ALuint& buffer = _buffers[&clip];
  if (buffer) return buffer;
  const SoundClip::Samples& samples = clip.samples();
  alGenBuffers(1, &buffer);
  alBufferData(buffer, samples.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
               samples.values.data(),
               static_cast<ALsizei>(samples.values.size() * sizeof(std::int16_t)), samples.rate);
  return buffer;
}

}  // namespace engine
