#pragma once

#include "engine/data/Asset.h"
#include "engine/data/Describe.h"

namespace engine {

class SoundGroup;

// Another balance of the whole mix, to go to and come back from.
class SoundSnapshot final : public Asset {
 public:
  // What it does to a group, and so to all groups below that.
  struct Change {
    static void describe(Describe<Change>&);

    const SoundGroup* group = nullptr;
    float volume = 0;  // decibels, added
    float pitch = 1;   // 0.5 is an octave down and half as fast
    float treble = 0;  // decibels, added to what is bright in it
  };
  static void describe(Describe<SoundSnapshot>&);

  std::vector<Change> changes;
};

}  // namespace engine
