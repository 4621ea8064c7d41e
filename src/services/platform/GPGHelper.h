#pragma once

#include <string>

#include "services/platform/GamesService.h"

namespace N_game {

// The player's account with the platform's games service: signed in silently when the game starts,
// or when the player asks for it.
class GPGHelper {
 public:
  static bool isSignedIn;
  static bool authenticationCheckComplete;  // the first attempt has come to an end

  static void authenticate();  // when the game starts
  static void update();        // once a frame
  static void tryManualSignIn();

  static constexpr auto nobody = "Stranger";  // until somebody signs in
  static std::string getUserName();
  static void showAchievementUI();
  static void showLeaderboardUI();
  static void requestReview();

 private:
  static void ask(bool mayAskPlayer);
  static void ProcessAuthentication(GamesService::Status status);

  static int _attempt;     // the last one; others are over
  static double _askedAt;  // seconds since the start
  static bool _isUnanswered;
};

}  // namespace N_game
