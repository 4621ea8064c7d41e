#include "engine/sound/SoundStream.h"

#include <bit>

namespace engine {

std::unique_ptr<SoundStream> SoundStream::open(const std::filesystem::path& file) {
  std::unique_ptr<SoundStream> stream(new SoundStream);
  if (ov_fopen(file.c_str(), &stream->_file) != 0) return nullptr;
  const vorbis_info* info = ov_info(&stream->_file, -1);
  stream->_rate = static_cast<int>(info->rate);
  stream->_channels = info->channels;
  stream->_length = static_cast<float>(std::max(0.0, ov_time_total(&stream->_file, -1)));
  return info->channels <= 2 ? std::move(stream) : nullptr;
}

void SoundStream::seek(float seconds) { ov_time_seek(&_file, std::clamp(seconds, 0.0f, _length)); }

std::size_t SoundStream::read(std::span<std::int16_t> samples, bool loops) {
  constexpr int isBigEndian = std::endian::native == std::endian::big;
  const std::span<std::byte> bytes = std::as_writable_bytes(samples);
  std::size_t size = 0;
  bool hasJustBegun = false;
  while (size < bytes.size()) {
    const long got = ov_read(&_file, reinterpret_cast<char*>(bytes.data() + size),
                             static_cast<int>(bytes.size() - size), isBigEndian, 2, 1, nullptr);
    if (got == OV_HOLE) continue;  // it goes on behind the damage
    if (got > 0) {
      size += static_cast<std::size_t>(got);
      hasJustBegun = false;
    } else if (got < 0 || !loops || hasJustBegun || ov_pcm_seek(&_file, 0) != 0) {
      break;
    } else {
      hasJustBegun = true;
    }
  }
  return size / sizeof(std::int16_t);
}

}  // namespace engine
