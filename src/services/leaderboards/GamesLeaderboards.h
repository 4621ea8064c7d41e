#pragma once

#include <functional>
#include <string>
#include <vector>

namespace N_game {

// The platform's games service, as far as the leaderboards need it. It answers on the main thread,
// whenever it likes, once, never or again.
class GamesLeaderboards {
 public:
  struct Score {
    std::string userId;
    std::int64_t rank = 0;
    std::int64_t value = 0;
    std::string metadata;  // that was reported with it
  };
  struct Scores {
    bool isValid = false;
    std::string boardId;
    std::vector<Score> scores;
  };
  struct User {
    std::string id;
    std::string userName;
  };
  enum class Start { TopScores, PlayerCentered };

  virtual ~GamesLeaderboards() = default;

  virtual std::string localUserId() const = 0;
  virtual void reportScore(std::int64_t score, const std::string& boardId,
                           const std::string& metadata, std::function<void(bool)> answer) = 0;
  virtual void loadScores(const std::string& boardId, Start start, int count,
                          std::function<void(const Scores&)> answer) = 0;
  virtual void loadUsers(const std::vector<std::string>& userIds,
                         std::function<void(const std::vector<User>&)> answer) = 0;

  // None where the game comes without such a service: it then asks nobody for anything.
  static inline GamesLeaderboards* service = nullptr;
};

}  // namespace N_game
