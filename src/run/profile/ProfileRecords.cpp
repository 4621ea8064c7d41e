#include "run/profile/ProfileRecords.h"

#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogSequenceDatabase.h"

namespace N_game {

DropWeights DropWeights::base() {
  const GameDefinition& game = GameParams::definition();
  return {.armor = game.dropWeightItem,
          .weapon = game.dropWeightItem,
          .ability = game.dropWeightAbility};
}

RunRecord RunRecord::empty() {
  RunRecord run;
  run.eliteFallbacksLeft = GameParams::getEliteRoomsFallback();
  run.reviewPanelQualities.assign(GameParams::definition().runReviewPanelCount, 0);
  run.dialogCategoryBag.emplace(dialogCategories());
  run.dropWeights = DropWeights::base();
  return run;
}

}  // namespace N_game
