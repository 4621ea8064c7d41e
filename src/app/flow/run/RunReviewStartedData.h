#pragma once

#include "run/profile/E_Relic.h"
#include "run/profile/E_RunType.h"

namespace N_game {

ENGINE_ENUM(RunReviewType, int, MidRun, Death, Victory)

// What the run review looks back on; given to StateRunReview and on to its screen.
struct RunReviewStartedData {
  E_Relic relicUnlocked = E_Relic::INVALID;
  N_game::RunReviewType runReviewType = N_game::RunReviewType::MidRun;
  E_RunType runType = E_RunType::Normal;
};

}  // namespace N_game
