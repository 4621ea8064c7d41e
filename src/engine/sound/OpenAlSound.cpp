#include "engine/sound/OpenAlSound.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/efx.h>
#include <fcntl.h>
#include <unistd.h>

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundStream.h"
#include "engine/system/Log.h"

namespace engine {
namespace {

constexpr int mostVoices = 32;  // more than these at once are only noise

// Four seconds, should the machine be so busy that nobody reads on for a while.
constexpr int buffersAhead = 22;
constexpr int framesOfBuffer = 8192;

// Whatever is stopped fades, since a sudden end is heard as a click. Music takes longer.
constexpr float fadeOfMusic = 0.2f;
constexpr float fadeOfSounds = 0.02f;

// How long the reading thread pauses: briefly between two parts, since the game waits while one is
// read, and longer once enough is read.
constexpr auto breath = std::chrono::milliseconds(2);
constexpr auto rest = std::chrono::milliseconds(20);

ALenum formatOf(int channels) { return channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16; }

ALint stateOf(ALuint source, ALenum what) {
  ALint value = 0;
  alGetSourcei(source, what, &value);
  return value;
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
  if (context) {
    std::unique_ptr<OpenAlSound> sound(new OpenAlSound(device, context));
    sound->_reader = std::jthread(std::bind_front(&OpenAlSound::keepPlaying, sound.get()));
    return sound;
  }
  if (device) alcCloseDevice(device);
  log().info("No sound device was found: the game is silent.");
  return std::make_unique<SilentSound>();
}

OpenAlSound::OpenAlSound(ALCdevice* device, ALCcontext* context)
    : _device(device), _context(context) {
  alcMakeContextCurrent(context);
  const bool hasFilters = alcIsExtensionPresent(device, "ALC_EXT_EFX");
  for (int i = 0; i < mostVoices; ++i) {
    Speaker speaker;
    alGenSources(1, &speaker.source);
    if (alGetError() != AL_NO_ERROR) break;
    alSourcef(speaker.source, AL_MAX_GAIN, 4);  // or nothing is ever louder than its file
    if (hasFilters) {
      alGenFilters(1, &speaker.filter);
      alFilteri(speaker.filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
    }
    _speakers.push_back(std::move(speaker));
  }
}

OpenAlSound::~OpenAlSound() {
  _reader = {};  // ends the reading thread first
  for (Speaker& speaker : _speakers) {
    empty(speaker);
    alDeleteSources(1, &speaker.source);
    if (speaker.filter) alDeleteFilters(1, &speaker.filter);
  }
  for (const auto& [clip, buffer] : _buffers) alDeleteBuffers(1, &buffer);
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(_context);
  alcCloseDevice(_device);
}

SoundDevice::Voice OpenAlSound::play(const SoundClip& clip, const VoiceTone& tone, float from) {
  Speaker* speaker = freeSpeaker();
  if (!speaker) return 0;
  empty(*speaker);
  speaker->voice = ++_lastVoice;
  if (clip.isStreamed()) {
    std::unique_ptr<Ahead> ahead = lookAhead(clip, tone, from);
    if (!ahead) return speaker->voice;  // and is over at once
    const std::scoped_lock lock(_streams);
    speaker->ahead = std::move(ahead);
    readOn(*speaker);
  } else {
    alSourcei(speaker->source, AL_BUFFER, static_cast<ALint>(bufferOf(clip)));
    alSourcef(speaker->source, AL_SEC_OFFSET, from);
  }
  change(speaker->voice, tone);
  alSourcePlay(speaker->source);
  return speaker->voice;
}

// When all are busy, one that only fades out is taken.
OpenAlSound::Speaker* OpenAlSound::freeSpeaker() {
  Speaker* fading = nullptr;
  for (Speaker& speaker : _speakers) {
    if (!isBusy(speaker)) return &speaker;
    if (speaker.voice == 0) fading = &speaker;
  }
  return fading;
}

void OpenAlSound::change(Voice voice, const VoiceTone& tone) {
  Speaker* speaker = speakerOf(voice);
  if (!speaker) return;
  alSourcef(speaker->source, AL_GAIN, std::max(0.0f, tone.gain));
  alSourcef(speaker->source, AL_PITCH, std::max(0.01f, tone.pitch));
  alSourcei(speaker->source, AL_LOOPING, tone.loops && !speaker->ahead ? AL_TRUE : AL_FALSE);
  dull(*speaker, tone.treble);
}

void OpenAlSound::dull(Speaker& speaker, float treble) {
  if (!speaker.filter || speaker.treble == treble) return;
  speaker.treble = treble;
  alFilterf(speaker.filter, AL_LOWPASS_GAINHF, std::clamp(treble, 0.0f, 1.0f));
  alSourcei(speaker.source, AL_DIRECT_FILTER, static_cast<ALint>(speaker.filter));
}

void OpenAlSound::stop(Voice voice) {
  Speaker* speaker = speakerOf(voice);
  if (!speaker) return;
  const std::scoped_lock lock(_streams);
  speaker->voice = 0;
  speaker->fade = speaker->ahead ? fadeOfMusic : fadeOfSounds;
}

void OpenAlSound::fade(float time) {
  const std::scoped_lock lock(_streams);
  for (Speaker& speaker : _speakers) {
    if (!speaker.fade) continue;
    if (*speaker.fade <= 0) {
      clear(speaker);
      continue;
    }
    const float left = std::max(0.0f, *speaker.fade - time);
    ALfloat gain = 0;
    alGetSourcef(speaker.source, AL_GAIN, &gain);
    alSourcef(speaker.source, AL_GAIN, gain * left / *speaker.fade);
    speaker.fade = left;
  }
}

bool OpenAlSound::isPlaying(Voice voice) const {
  const Speaker* speaker = speakerOf(voice);
  return speaker && isBusy(*speaker);
}

float OpenAlSound::secondsOf(Voice voice) const {
  const Speaker* speaker = speakerOf(voice);
  if (!speaker) return 0;
  const std::scoped_lock lock(_streams);  // or what was played would be counted twice
  ALfloat seconds = 0;
  alGetSourcef(speaker->source, AL_SEC_OFFSET, &seconds);
  if (!speaker->ahead) return seconds;
  return std::fmod(speaker->ahead->begin + seconds, speaker->ahead->stream->length());
}

const OpenAlSound::Speaker* OpenAlSound::speakerOf(Voice voice) const {
  const auto found = std::find_if(_speakers.begin(), _speakers.end(),
                                  [&](const Speaker& s) { return s.voice == voice; });
  return voice && found != _speakers.end() ? &*found : nullptr;
}

OpenAlSound::Speaker* OpenAlSound::speakerOf(Voice voice) {
  return const_cast<Speaker*>(std::as_const(*this).speakerOf(voice));
}

bool OpenAlSound::isBusy(const Speaker& speaker) const {
  const std::scoped_lock lock(_streams);
  return stateOf(speaker.source, AL_SOURCE_STATE) == AL_PLAYING ||
         (speaker.ahead && !speaker.ahead->isRead);
}

void OpenAlSound::empty(Speaker& speaker) {
  const std::scoped_lock lock(_streams);
  clear(speaker);
}

void OpenAlSound::clear(Speaker& speaker) {
  speaker.fade.reset();
  alSourceRewind(speaker.source);  // if stopped, it would count as run dry and start again
  alSourcei(speaker.source, AL_BUFFER, 0);
  if (!speaker.ahead) return;
  alDeleteBuffers(static_cast<ALsizei>(speaker.ahead->all.size()), speaker.ahead->all.data());
  speaker.ahead.reset();
}

unsigned OpenAlSound::bufferOf(const SoundClip& clip) {
  ALuint& buffer = _buffers[&clip];
  if (buffer) return buffer;
  const SoundClip::Samples samples = clip.samples();
  alGenBuffers(1, &buffer);
  alBufferData(buffer, formatOf(samples.channels), samples.values.data(),
               static_cast<ALsizei>(samples.values.size() * sizeof(std::int16_t)), samples.rate);
  return buffer;
}

// --- Streams

std::unique_ptr<OpenAlSound::Ahead> OpenAlSound::lookAhead(const SoundClip& clip,
                                                           const VoiceTone& tone, float from) {
  auto ahead = std::make_unique<Ahead>();
  ahead->stream = clip.stream();
  if (!ahead->stream) return nullptr;
  if (from > 0) ahead->stream->seek(from);
  ahead->begin = from;
  ahead->loops = tone.loops;
  ahead->all.resize(buffersAhead);
  alGenBuffers(buffersAhead, ahead->all.data());
  ahead->free = ahead->all;
  return ahead;
}

void OpenAlSound::keepPlaying(const std::stop_token& stopped) {
  while (!stopped.stop_requested()) {
    const auto pause = readAhead() ? breath : rest;
    std::this_thread::sleep_for(pause);
    fade(std::chrono::duration<float>(pause).count());
  }
}

bool OpenAlSound::readAhead() {
  bool hasRead = false;
  for (Speaker& speaker : _speakers) {
    const std::scoped_lock lock(_streams);
    if (!speaker.ahead) continue;
    const bool hasRunDry = stateOf(speaker.source, AL_SOURCE_STATE) == AL_STOPPED;
    takeBack(speaker);
    if (!readOn(speaker)) continue;
    hasRead = true;
    if (hasRunDry) alSourcePlay(speaker.source);
  }
  return hasRead;
}

// Buffers that have been played can be filled again.
void OpenAlSound::takeBack(Speaker& speaker) {
  Ahead& ahead = *speaker.ahead;
  for (ALint done = stateOf(speaker.source, AL_BUFFERS_PROCESSED); done > 0; --done) {
    ALuint buffer = 0;
    alSourceUnqueueBuffers(speaker.source, 1, &buffer);
    ahead.free.push_back(buffer);
    ahead.begin += static_cast<float>(framesOfBuffer) / static_cast<float>(ahead.stream->rate());
  }
  ahead.begin = std::fmod(ahead.begin, ahead.stream->length());
}

bool OpenAlSound::readOn(Speaker& speaker) {
  Ahead& ahead = *speaker.ahead;
  if (ahead.free.empty() || ahead.isRead) return false;
  const int channels = ahead.stream->channels();
  std::vector<std::int16_t> samples(static_cast<std::size_t>(framesOfBuffer) * channels);
  const std::size_t size = ahead.stream->read(samples, ahead.loops);
  ahead.isRead = size < samples.size();
  if (size == 0) return false;
  const ALuint buffer = ahead.free.back();
  ahead.free.pop_back();
  alBufferData(buffer, formatOf(channels), samples.data(),
               static_cast<ALsizei>(size * sizeof(std::int16_t)), ahead.stream->rate());
  alSourceQueueBuffers(speaker.source, 1, &buffer);
  return true;
}

}  // namespace engine
