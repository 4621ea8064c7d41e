#pragma once

#include <string_view>

#include "engine/objects/Component.h"

namespace N_game {

// Takes the achievement events of the game to the platform's achievements. Without a service for
// them they go no further.
class AchievementTracker final : public engine::Component {
 public:
  static AchievementTracker* singleton() { return _singleton.get(); }
  static void DEBUGreset();

  void post(std::string_view achievement);

 protected:
  void onCreated() override;

 private:
  static engine::Ref<AchievementTracker> _singleton;
};

}  // namespace N_game
