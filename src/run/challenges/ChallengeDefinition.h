#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Describe.h"

namespace N_game {

// Something to achieve in a run, or over all of them.
class ChallengeDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<ChallengeDefinition>&);

  TextId titleId;  // in the scene table
  bool isAchievement = false;
};

}  // namespace N_game
