#pragma once

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>

namespace engine {

// Reads an Ogg Vorbis file from anywhere in it, a little at a time.
class SoundStream {
 public:
  static std::unique_ptr<SoundStream> open(const std::filesystem::path& file);  // or none
  ~SoundStream() { ov_clear(&_file); }
  SoundStream(const SoundStream&) = delete;
  SoundStream& operator=(const SoundStream&) = delete;

  int rate() const { return _rate; }
  int channels() const { return _channels; }
  float length() const { return _length; }  // seconds

  void seek(float seconds);
  // How many samples it wrote: fewer than there is room for only at the end. A loop has none.
  std::size_t read(std::span<std::int16_t> samples, bool loops);

 private:
  SoundStream() = default;

  OggVorbis_File _file{};
  int _rate = 0;
  int _channels = 0;
  float _length = 0;
};

}  // namespace engine
