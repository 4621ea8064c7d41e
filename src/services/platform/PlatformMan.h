#pragma once

#include <string>

namespace N_game {

// The player's account on the platform.
class PlatformMan {
 public:
  static const PlatformMan& singleton();
  std::string getAccountDisplayName() const;
  bool isSteam() const { return false; }
};

}  // namespace N_game
