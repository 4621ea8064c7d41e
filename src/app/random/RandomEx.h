#pragma once

#include "app/random/ERandom.h"

namespace N_extensions {

struct RandomEx {
  // An index, drawn by its weight: the last when all weights are 0, -1 for an empty list.
  static int RandomWeightedValue(const std::vector<int>& weights,
                                 N_application::StatefulRandom* srand = nullptr);
};

}  // namespace N_extensions
