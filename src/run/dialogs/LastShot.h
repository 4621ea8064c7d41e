#pragma once

#include <map>
#include <string>

namespace N_game {

// A monster that stood when the stage was cleared.
struct StandingMonster {
  std::string kind;  // "": none
  float health = 0;
};

// What the last shot cost the hero, by who took it, under the names that FELLEDBY has, and whom it
// left. The review tells it; it is not saved.
struct LastShot {
  static inline std::map<std::string, float> costs;
  static inline int savedByCardboard = 0;
  // What hits the hero just now instead of its thrower, by the same names: a pie.
  static inline std::string thrown;
  static inline StandingMonster strongest;  // the one with the most health
};

}  // namespace N_game
