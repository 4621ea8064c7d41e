#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

// How the hero looks on the board.
class HeroModel final : public engine::Component {
 public:
  static void describe(engine::Describe<HeroModel>&);

  void loadIntoBallista();
  void startLaunchFromBallista();
  void finishLaunchFromBallista();

 private:
  void show(const char* layer, const char* trigger);
};

}  // namespace N_game
