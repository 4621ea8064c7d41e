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

}  // namespace

const SoundClip::Samples& SoundClip::samples() const {
  if (_isRead) return _samples;
  _isRead = true;
  SDL_AudioSpec format;
  Uint8* bytes = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV(_file.c_str(), &format, &bytes, &size)) {
    log().error("cannot read the sound \"" + name() + "\": " + SDL_GetError());
    return _samples;
  }
  if (format.format == AUDIO_S16SYS && format.channels <= 2) {
    _samples.rate = format.freq;
    _samples.channels = format.channels;
    const auto* values = reinterpret_cast<const std::int16_t*>(bytes);
    _samples.values.assign(values, values + size / sizeof(std::int16_t));
  } else {
    log().error("the sound \"" + name() + "\" must have 16 bits and one or two channels");
  }
  SDL_FreeWAV(bytes);
  return _samples;
}

std::unique_ptr<SoundStream> SoundClip::stream() const {
  auto stream = SoundStream::open(_file);
  if (!stream && _streamLength != 0) log().error("cannot read the sound \"" + name() + "\"");
  _streamLength = stream ? stream->length() : 0;
  return stream;
}

const SoundClip& SoundClip::nextTake(const Content& content) const {
  const auto* take = content.find<SoundClip>(name() + '~' + std::to_string(++_lastTake));
  if (take) return *take;
  _lastTake = 1;
  return *this;
}

float SoundClip::length() const {
  if (isStreamed()) {
    if (_streamLength < 0) stream();
    return _streamLength;
  }
  const Samples& s = samples();
  return static_cast<float>(s.values.size() / s.channels) / static_cast<float>(s.rate);
}

}  // namespace engine
