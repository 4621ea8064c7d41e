#pragma once

#include <memory>

#include "engine/objects/Component.h"
#include "services/achievements/AchievementsProvider.h"

namespace N_game {

// Takes the achievements of the game to where the machine at hand keeps them.
class AchievementTracker final : public engine::Component {
 public:
  static AchievementTracker* singleton() { return _singleton.get(); }
  void tryPostAchievementEvent(std::string_view id) { _provider->tryPostAchievementEvent(id); }

  static void DEBUGreset();
  static void DEBUGdumpToLog();

 protected:
  void onCreated() override;
  void onFrame(float time) override { _provider->process(time); }

 private:
  std::unique_ptr<AchievementsProvider> _provider;
  static engine::Ref<AchievementTracker> _singleton;
};

}  // namespace N_game
