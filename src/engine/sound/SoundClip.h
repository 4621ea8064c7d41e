#pragma once

#include <filesystem>
#include <vector>

#include "engine/data/Asset.h"

namespace engine {

// A recorded sound, read from its file when it is first heard.
class SoundClip final : public Asset {
 public:
  explicit SoundClip(const std::filesystem::path& file) : _file(file) {}

  struct Samples {
    int rate = 44100;
    int channels = 1;
    std::vector<std::int16_t> values;
  };
  const Samples& samples() const;  // a file that can't be read is logged once and is silent
  float length() const;            // seconds

 private:
  std::filesystem::path _file;
  mutable bool _isRead = false;
  mutable Samples _samples;
};

}  // namespace engine
