#include "app/random/RandomEx.h"

#include <numeric>

namespace N_extensions {

int RandomEx::RandomWeightedValue(const std::vector<int>& weights,
                                  N_application::StatefulRandom* srand) {
  N_application::StatefulRandom& random = srand ? *srand : N_application::ERandom::Default;
  int rest = random.Range(0, std::accumulate(weights.begin(), weights.end(), 0));
  const int count = static_cast<int>(weights.size());
  for (int i = 0; i < count; ++i) {
    rest -= weights[i];
    if (rest < 0) return i;
  }
  return count - 1;
}

}  // namespace N_extensions
