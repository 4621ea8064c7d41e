#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Life.h"

namespace engine {

class SoundDevice;
class SoundGroup;
class SoundSource;

// How loud every group is now, and which of the playing sources are heard when there are more of
// them than voices.
class SoundMixer {
 public:
  // The volume of the group that names this parameter, in decibels, in place of its authored one.
  void set(std::string_view parameter, float decibels);
  float gainOf(const SoundGroup* group) const;  // 1 is as recorded

  void add(SoundSource& source);
  void frame(SoundDevice& device, float time);

 private:
  std::map<std::string, float, std::less<>> _parameters;
  std::vector<Ref<SoundSource>> _playing;  // the newest last
};

}  // namespace engine
