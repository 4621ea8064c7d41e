#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Finds words in what is typed as a seed: seasons for everybody, and behind a gate what helps those
// who test the game.
class UICheatCodeHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UICheatCodeHelper>&);
  void tryCheatCode(const std::string& input) const;
};

}  // namespace N_game
