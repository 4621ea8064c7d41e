#pragma once

#include <chrono>
#include <functional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/system/Files.h"

namespace N_game {

// The platform's games service, as far as the player's account and saves go. It answers on the main
// thread, whenever it likes, once, never or again.
class GamesService {
 public:
  ENGINE_MEMBER_ENUM(Status, int, Success, TimedOut, SignedOut, Failed)

  struct SavedGame {
    std::chrono::milliseconds totalTimePlayed{0};  // none: there is no saved game yet
    std::string description;
  };

  virtual ~GamesService() = default;

  virtual void authenticate(bool mayAskPlayer, std::function<void(Status)> answer) = 0;
  virtual bool isAuthenticated() const = 0;
  virtual std::string localUserName() const = 0;
  virtual void unlockAchievement(const std::string& id) = 0;  // it may be unlocked already
  virtual void showAchievementsUI() = 0;
  virtual void showLeaderboardsUI() = 0;

  // Of two copies the service keeps the one that was played longer.
  virtual void openSavedGame(const std::string& name,
                             std::function<void(Status, const SavedGame&)> answer) = 0;
  virtual void readSavedGame(std::function<void(Status, const engine::Bytes&)> answer) = 0;
  virtual void commitSavedGame(const SavedGame& update, const engine::Bytes& data,
                               std::function<void(Status, const SavedGame&)> answer) = 0;

  // None where the game comes without such a service: it then goes on as if nobody had one.
  static inline GamesService* service = nullptr;
};

// Asks the player for a review, in the platform's own words.
class ReviewManager {
 public:
  virtual ~ReviewManager() = default;
  virtual void requestReviewFlow(std::function<void(bool isFine)> answer) = 0;
  virtual void launchReviewFlow(std::function<void(bool isFine)> answer) = 0;

  static inline ReviewManager* service = nullptr;
};

}  // namespace N_game
