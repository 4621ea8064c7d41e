#pragma once

#include "engine/data/Math.h"
#include "values_generated.h"

namespace N_extensions {

struct Vector2Ex {
  static engine::Vec2 CreateFrom(const N_saveData::Vector2SaveData& saved) {
    return {saved.X(), saved.Y()};
  }
};

}  // namespace N_extensions
