#pragma once

#include <string>

#include "engine/data/Asset.h"
#include "engine/data/Describe.h"

namespace engine {

// A part of the mix, such as music. The volumes of all groups above it count for it too.
class SoundGroup final : public Asset {
 public:
  static void describe(Describe<SoundGroup>&);

  const SoundGroup* parent = nullptr;
  float volume = 0;       // decibels
  std::string parameter;  // the game sets this group's volume by that name, if it has one

  // While anything of this group is heard, that one is so many decibels softer.
  const SoundGroup* hushes = nullptr;
  float hushesBy = 6;
};

}  // namespace engine
