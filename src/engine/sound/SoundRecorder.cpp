#include "engine/sound/SoundRecorder.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alc.h>
#include <AL/alext.h>

#include <iomanip>

#include "engine/sound/Decibels.h"
#include "engine/sound/SoundClip.h"

namespace engine {
namespace {

constexpr int rate = 44100;
constexpr int channels = 2;
constexpr float toldChange = 3;  // decibels; less is not written down

// Decimals rather than whole numbers: what is too loud shows, and isn't cut off.
constexpr std::array<ALCint, 7> format{ALC_FORMAT_CHANNELS_SOFT,
                                       ALC_STEREO_SOFT,
                                       ALC_FORMAT_TYPE_SOFT,
                                       ALC_FLOAT_SOFT,
                                       ALC_FREQUENCY,
                                       rate,
                                       0};

}  // namespace

SoundRecorder::SoundRecorder(const std::filesystem::path& file)
    : SoundRecorder(file, alcLoopbackOpenDeviceSOFT(nullptr)) {}

SoundRecorder::SoundRecorder(const std::filesystem::path& file, ALCdevice* device)
    : OpenAlSound(device, alcCreateContext(device, format.data())),
      _recording(file, std::ios::binary),
      _diary(file.string() + ".txt") {
  if (!_recording || !_diary) throw std::runtime_error("cannot write " + file.string());
  _diary << std::fixed;
  writeHead();
}

SoundRecorder::~SoundRecorder() {
  _recording.seekp(0);
  writeHead();
}

void SoundRecorder::writeHead() {
  constexpr std::uint32_t frameSize = channels * sizeof(float);
  const auto put = [&](std::uint32_t value, int size) {
    for (int i = 0; i < size; ++i) _recording.put(static_cast<char>(value >> 8 * i));
  };
  const std::uint32_t size = _frames * frameSize;
  _recording << "RIFF";
  put(36 + size, 4);
  _recording << "WAVEfmt ";
  put(16, 4), put(3, 2), put(channels, 2), put(rate, 4), put(rate * frameSize, 4);
  put(frameSize, 2), put(8 * sizeof(float), 2);
  _recording << "data";
  put(size, 4);
}

void SoundRecorder::advance(float time) {
  while (readAhead()) {
  }
  fade(time);
  _time += time;
  const auto count = static_cast<std::uint32_t>(std::llround(_time * rate)) - _frames;
  std::vector<float> samples(static_cast<std::size_t>(count) * channels);
  alcRenderSamplesSOFT(device(), samples.data(), static_cast<ALCsizei>(count));
  _recording.write(reinterpret_cast<const char*>(samples.data()),
                   static_cast<std::streamsize>(samples.size() * sizeof(float)));
  _frames += count;
  std::erase_if(_heard, [&](const auto& entry) {
    if (isPlaying(entry.first)) return false;
    tell('-', entry.second);
    return true;
  });
}

// --- The diary

void SoundRecorder::tell(char what, const Heard& heard) {
  _diary << std::setw(9) << std::setprecision(3) << _time << ' ' << what << ' ' << heard.name;
  if (what != '-') _diary << "  " << std::setprecision(0) << heard.decibels << " dB";
  _diary << '\n';
}

SoundDevice::Voice SoundRecorder::play(const SoundClip& clip, const VoiceTone& tone, float from) {
  const Voice voice = OpenAlSound::play(clip, tone, from);
  tell('+', _heard[voice] = {clip.name(), decibelsOf(tone.gain)});
  return voice;
}

void SoundRecorder::change(Voice voice, const VoiceTone& tone) {
  OpenAlSound::change(voice, tone);
  const auto found = _heard.find(voice);
  if (found == _heard.end() ||
      std::abs(found->second.decibels - decibelsOf(tone.gain)) < toldChange)
    return;
  found->second.decibels = decibelsOf(tone.gain);
  tell('~', found->second);
}

void SoundRecorder::stop(Voice voice) {
  OpenAlSound::stop(voice);
  if (const auto heard = _heard.extract(voice)) tell('-', heard.mapped());
}

}  // namespace engine
