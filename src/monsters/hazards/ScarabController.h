#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// The beetle that sits on a peg and makes it worth more. It only keeps its perch as yet.
class ScarabController final : public engine::Component {
 public:
  // -1: none yet. The count tells the scarabs of a board apart; the main one is 0.
  void setSavedPerchIndex(int perchIndex, int scarabCountIndex);
  int targetPegIndex() const { return _targetPegIndex; }
  void process(float) {}

 private:
  int _targetPegIndex = -1;
  int _multiScarabCountIndex = 0;
};

}  // namespace N_game
