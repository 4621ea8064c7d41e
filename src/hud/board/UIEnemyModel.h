#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// A kind of monster in the panel beside the board.
class UIEnemyModel final : public engine::Component {
 public:
  const std::string& enemyPegDefinitionId() const { return _enemyPegDefinitionId; }
  void setEnemyPegDefinitionId(const std::string& id) { _enemyPegDefinitionId = id; }

 private:
  std::string _enemyPegDefinitionId;
};

}  // namespace N_game
