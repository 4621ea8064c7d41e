#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// A peg or monster on the board.
class PegState final : public engine::Component {
 public:
  float health() const { return _health; }
  bool isDefeatRequiredToExit() const { return _isDefeatRequiredToExit; }

 private:
  float _health = 0;
  bool _isDefeatRequiredToExit = false;
};

}  // namespace N_game
