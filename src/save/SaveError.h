#pragma once

#include <stdexcept>

namespace N_game {

// What a save holds that can't be played on, in words for the log.
class SaveError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

}  // namespace N_game
