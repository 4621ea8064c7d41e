#pragma once

namespace N_game {

// The player's account with the games service.
class GPGHelper {
 public:
  static inline bool isSignedIn = false;
  static inline bool authenticationCheckComplete = false;  // an attempt has ended, either way
};

}  // namespace N_game
