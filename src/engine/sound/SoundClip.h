#pragma once

#include <filesystem>
#include <memory>
#include <vector>

#include "engine/data/Asset.h"

namespace engine {

class Content;
class SoundStream;

// A recorded sound, which stays in its file until it is heard. A long one (.ogg) is read bit by bit
// while it plays.
class SoundClip final : public Asset {
 public:
  explicit SoundClip(const std::filesystem::path& file) : _file(file) {}

  struct Samples {
    int rate = 44100;
    int channels = 1;
    std::vector<std::int16_t> values;
  };
  Samples samples() const;  // read anew; a file that can't be read is logged once and is silent
  float length() const;     // seconds
  bool isStreamed() const { return _file.extension() == ".ogg"; }
  std::unique_ptr<SoundStream> stream() const;  // none when it can't be read

  // What is heard often is recorded more than once: "wall", "wall~2", "wall~3" take turns.
  const SoundClip& nextTake(const Content& content) const;

 private:
  std::filesystem::path _file;
  mutable int _lastTake = 0;
  mutable float _length = -1;  // not known yet
};

}  // namespace engine
