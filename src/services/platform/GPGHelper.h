#pragma once

#include <string>

namespace N_game {

// Signing in to the platform's games service. No such service is at hand: an attempt fails, and
// says so a frame later, so that nobody waits for it in vain.
class GPGHelper {
 public:
  static bool isSignedIn;
  static bool authenticationCheckComplete;

  static void authenticate();
  static void update();  // once a frame

  static std::string getUserName();
  static void requestReview() {}  // nobody to show the prompt

 private:
  static bool _isAuthenticating;
};

}  // namespace N_game
