#pragma once

#include <filesystem>
#include <memory>
#include <vector>

#include "engine/data/Asset.h"

namespace engine {

class Content;
class SoundStream;

// A recorded sound, read from its file when it is first heard. A long one (.ogg) stays there, and
// is read bit by bit while it plays.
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
  bool isStreamed() const { return _file.extension() == ".ogg"; }
  std::unique_ptr<SoundStream> stream() const;  // none when it can't be read

  // What is heard often is recorded more than once: "wall", "wall~2", "wall~3" take turns.
  const SoundClip& nextTake(const Content& content) const;

 private:
  std::filesystem::path _file;
  mutable bool _isRead = false;
  mutable Samples _samples;
  mutable int _lastTake = 0;
  mutable float _streamLength = -1;  // not known yet
};

}  // namespace engine
