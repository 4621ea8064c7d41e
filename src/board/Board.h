#pragma once

#include "engine/data/Describe.h"

namespace N_game {

class Challenge;

// What belongs to a board beside its scene.
class Board final : public engine::Asset {
 public:
  static void describe(engine::Describe<Board>&);
  static const Board* loadFromResources(const std::string& boardName);  // none: no such board

  const std::vector<const Challenge*>& getChallenges() const { return _challenges; }

 private:
  std::vector<const Challenge*> _challenges;
};

}  // namespace N_game
