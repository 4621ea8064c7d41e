/*
 * Requests made through the service interface are queued in call order with their callbacks, and
 * none is answered until the test invokes a stored callback itself. Constructing the object
 * installs it as the service and signs the player in; destruction undoes both.
 */
#pragma once

#include "services/leaderboards/GamesLeaderboards.h"
#include "services/platform/GPGHelper.h"

// A games service that answers when and what the test says: late, twice, never or wrongly.
class ScriptedLeaderboards final : public N_game::GamesLeaderboards {
 public:
  struct Report {
    // Board id, a space, then the score: reporting 40 to "daily" gives "daily 40".
    std::string what;  // "board value"
    std::string metadata;
    std::function<void(bool)> answer;
  };
  struct Load {
    std::string boardId;
    Start start;
    std::function<void(const Scores&)> answer;
  };

  ScriptedLeaderboards() {
    service = this;
    N_game::GPGHelper::isSignedIn = true;
  }
  // Clears the pointer without checking whose it is, so instances must not overlap.
  ~ScriptedLeaderboards() override {
    service = nullptr;
    N_game::GPGHelper::isSignedIn = false;
  }

  std::string localUserId() const override { return "me"; }
  void reportScore(std::int64_t score, const std::string& boardId, const std::string& metadata,
                   std::function<void(bool)> answer) override {
    reports.push_back({boardId + " " + std::to_string(score), metadata, std::move(answer)});
  }
  void loadScores(const std::string& boardId, Start start, int,
                  std::function<void(const Scores&)> answer) override {
    loads.push_back({boardId, start, std::move(answer)});
  }
  void loadUsers(const std::vector<std::string>&,
                 std::function<void(const std::vector<User>&)> answer) override {
    userLoads.push_back(std::move(answer));
  }

  std::vector<std::string> reported() const {
    std::vector<std::string> all;
    for (const Report& report : reports) all.push_back(report.what);
    return all;
  }

  // Entries stay after being answered, so indexes hold and a callback can be called again. Copy it
  // out first if it may trigger another request, since growth can relocate the running function.
  std::vector<Report> reports;
  std::vector<Load> loads;
  std::vector<std::function<void(const std::vector<User>&)>> userLoads;
};
