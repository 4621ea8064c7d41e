#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// For whom this build is made. Each keeps its saves apart from the others'.
class BuildEnvironment {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID = -1, Dev, Test, Beta, Prod, COUNT)
  static constexpr E_Type current = E_Type::Test;
};

}  // namespace N_game
