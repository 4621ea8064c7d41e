#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// The imp that drinks the board's potions. It only keeps its perch as yet.
class PotionImpController final : public engine::Component {
 public:
  void setSavedPerchIndex(int perchIndex, int impCountIndex, int drinkCounter);  // -1: none yet
  void process(float) {}

 private:
  int _targetPegIndex = -1;
  int _impCountIndex = 0;
  int _drinkCount = 0;
};

}  // namespace N_game
