#pragma once

#include <map>
#include <string>

namespace N_game {

// What the last shot cost the hero, by who took it, under the names that FELLEDBY has. The review
// tells it; it is not saved.
struct LastShot {
  static inline std::map<std::string, float> costs;
};

}  // namespace N_game
