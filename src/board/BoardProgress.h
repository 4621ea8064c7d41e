#pragma once

#include "engine/objects/Component.h"
#include "run/MapRoom.h"

namespace N_game {

// Says how a shot ends, by the press of a button: a board has no pegs or floor of its own yet.
class BoardProgress final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardProgress>&);

  void launch();
  void reachFloor();
  void defeatLastPeg();
  void landOnFinalePlatform();
  void loseAllHealth();
  void selectExit(MapRoom::E_Exit exit);
};

}  // namespace N_game
