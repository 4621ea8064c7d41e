#pragma once

#include "save/ConsoleSaveUtilities.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GPGHelper.h"
#include "services/platform/GPGSaveHelper.h"
#include "services/platform/GamesService.h"

// A games service that answers when the test says so, and what it says.
class ScriptedGamesService final : public N_game::GamesService {
 public:
  ScriptedGamesService() { service = this; }
  ~ScriptedGamesService() override {
    service = nullptr;
    N_game::GPGHelper::isSignedIn = N_game::GPGHelper::authenticationCheckComplete = false;
    N_game::ConsoleHelper::SaveToCloud = nullptr;
    N_game::GPGSaveHelper::Instance() = {};  // which may still wait for an answer
    N_game::ConsoleSaveUtilities::ClearLocalSaveData();
  }

  void authenticate(bool, std::function<void(Status)> answer) override {
    signIns.push_back([=, this](Status status) {
      isSignedIn = status == Status::Success;
      answer(status);
    });
    if (signsIn) signIns.back()(*signsIn);
  }
  bool isAuthenticated() const override { return isSignedIn; }
  std::string localUserName() const override { return "<b>Mia"; }
  void unlockAchievement(const std::string& id) override { achievements.insert(id); }
  void showAchievementsUI() override { shown.emplace_back("achievements"); }
  void showLeaderboardsUI() override { shown.emplace_back("leaderboards"); }

  void openSavedGame(const std::string&,
                     std::function<void(Status, const SavedGame&)> answer) override {
    take([=, this] { answer(Status::Success, game); });
  }
  void readSavedGame(std::function<void(Status, const engine::Bytes&)> answer) override {
    take([=, this] { answer(Status::Success, data); });
  }
  void commitSavedGame(const SavedGame& update, const engine::Bytes& bytes,
                       std::function<void(Status, const SavedGame&)> answer) override {
    ++commits;
    take([=, this] {
      game = update;
      data = bytes;
      answer(Status::Success, game);
    });
  }

  // Answers to the oldest open request.
  void answer() {
    const auto request = requests.front();
    requests.erase(requests.begin());
    request();
  }
  void answerAll() {
    while (!requests.empty()) answer();
  }

  std::optional<Status> signsIn;  // at once
  bool answersAtOnce = false;
  bool isSignedIn = false;
  std::vector<std::function<void(Status)>> signIns;
  std::vector<std::function<void()>> requests;
  std::set<std::string> achievements;
  std::vector<std::string> shown;  // the screens of its own
  int commits = 0;
  SavedGame game;
  engine::Bytes data;

 private:
  void take(std::function<void()> request) {
    if (answersAtOnce) return request();
    requests.push_back(request);
  }
};
