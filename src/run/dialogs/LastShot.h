#pragma once

#include <functional>
#include <map>
#include <string>

namespace N_game {

// What the last shot cost the hero, by who took it, under the names that FELLEDBY has. It is not
// saved.
struct LastShot {
  static inline std::map<std::string, float> costs;
  // By what the player calls them: dolls in dolls share a name. Who has none is left out.
  static std::map<std::string, float> costsByName(
      const std::function<std::string(const std::string&)>& nameOf) {
    std::map<std::string, float> named;
    for (const auto& [cause, cost] : costs) {
      if (const std::string name = nameOf(cause); !name.empty()) named[name] += cost;
    }
    return named;
  }
  // What hits the hero just now instead of its thrower, by the same names: a pie.
  static inline std::string thrown;
};

}  // namespace N_game
