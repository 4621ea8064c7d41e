#include "engine/sound/SoundClip.h"

#include <SDL.h>

#include "engine/data/Content.h"
#include "engine/data/Describe.h"
#include "engine/sound/SoundStream.h"
#include "engine/system/Log.h"

namespace engine {
namespace {

const AssetFiles<SoundClip> files{"sounds", ".wav"};
const AssetFiles<SoundClip> streamedFiles{"sounds", ".ogg"};

// Studios save 24 bits or floats.
std::vector<std::int16_t> inSixteenBits(const SDL_AudioSpec& format, std::span<const Uint8> bytes) {
  SDL_AudioCVT change;
  SDL_BuildAudioCVT(&change, format.format, format.channels, format.freq, AUDIO_S16SYS,
                    format.channels, format.freq);
  std::vector<Uint8> room(bytes.size() * change.len_mult);
  std::ranges::copy(bytes, room.begin());
  change.buf = room.data();
  change.len = static_cast<int>(bytes.size());
  SDL_ConvertAudio(&change);
  const auto* values = reinterpret_cast<const std::int16_t*>(room.data());
  return {values, values + change.len_cvt / sizeof(std::int16_t)};
}

}  // namespace

SoundClip::Samples SoundClip::samples() const {
  Samples samples;
  const bool isTold = std::exchange(_length, 0) == 0;
  SDL_AudioSpec format;
  Uint8* bytes = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV(_file.c_str(), &format, &bytes, &size)) {
    if (!isTold) log().error("cannot read the sound \"" + name() + "\": " + SDL_GetError());
    return samples;
  }
  if (format.channels <= 2) {
    samples = {format.freq, format.channels, inSixteenBits(format, {bytes, size})};
    _length = static_cast<float>(samples.values.size() / samples.channels) /
              static_cast<float>(samples.rate);
  } else if (!isTold) {
    log().error("the sound \"" + name() + "\" must have one or two channels");
  }
  SDL_FreeWAV(bytes);
  return samples;
}

std::unique_ptr<SoundStream> SoundClip::stream() const {
  auto stream = SoundStream::open(_file);
  if (!stream && _length != 0) log().error("cannot read the sound \"" + name() + "\"");
  _length = stream ? stream->length() : 0;
  return stream;
}

const SoundClip& SoundClip::nextTake(const Content& content) const {
  const auto* take = content.find<SoundClip>(name() + '~' + std::to_string(++_lastTake));
  if (take) return *take;
  _lastTake = 1;
  return *this;
}

float SoundClip::length() const {
  if (_length >= 0) return _length;
  if (isStreamed()) {
    stream();
  } else {
    samples();
  }
  return _length;
}

}  // namespace engine
