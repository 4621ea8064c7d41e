#pragma once

#include <string>
#include <string_view>

namespace N_game {

// Where achievements go on one kind of machine. The game may post the same one again and again.
class AchievementsProvider {
 public:
  virtual ~AchievementsProvider() = default;
  virtual void tryPostAchievementEvent(std::string_view id) = 0;
  virtual void process(float) {}  // once a frame
  virtual void reset() {}
  virtual void dumpToLog() {}
};

// To the games service, under the ids that it gave them.
class GPGAchievementProvider final : public AchievementsProvider {
 public:
  void tryPostAchievementEvent(std::string_view id) override;
  static std::string getGPGId(std::string_view gameID);  // itself when it is none of ours
};

// To the platform itself.
class ConsoleAchievementsProvider final : public AchievementsProvider {
 public:
  void tryPostAchievementEvent(std::string_view id) override;
};

// Nowhere.
class TestAchievementsProvider final : public AchievementsProvider {
 public:
  void tryPostAchievementEvent(std::string_view) override {}
};

}  // namespace N_game
