#include "run/challenges/Challenge.h"

#include "app/texts/DKStringTable.h"
#include "board/events/StageEvents.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/items/ItemDefinition.h"
#include "run/challenges/ChallengeMan.h"

namespace N_game {

void Challenge::describe(engine::Describe<Challenge>& type) {
  type.base<engine::Asset>()
      .required("playerFacingDescription", &Challenge::_playerFacingDescription)
      .field("xpReward", &Challenge::_xpReward)
      .field("itemRewardOnSuccess", &Challenge::_itemRewardOnSuccess)
      .field("itemOnFail", &Challenge::_itemOnFail)
      .field("itemToRemoveOnSuccess", &Challenge::_itemToRemoveOnSuccess)
      .field("mustCompleteNextBoard", &Challenge::_mustCompleteNextBoard)
      .field("challengeAchievement", &Challenge::_challengeAchievement)
      .field("buffToApplyOnSuccess", &Challenge::_buffToApplyOnSuccess);
}

std::string Challenge::playerFacingDescription() const {
  return DKStringTable::getEntry(E_StringTable::Game, _playerFacingDescription);
}

void Challenge::succeed() const { ChallengeMan::singleton()->completeChallenge(*this, true); }
void Challenge::fail() const { ChallengeMan::singleton()->completeChallenge(*this, false); }

void Challenge::failIfOverdue() const {
  if (_mustCompleteNextBoard) fail();
}

void Challenge::failAfterTally(ChallengeInstance&, const PegTallyCompleteData& tally) const {
  if (tally.isBoardExitTally) failIfOverdue();
}

void Challenge::failAfterVictory(ChallengeInstance&, const SessionCompletedData& session) const {
  if (session.isVictory) failIfOverdue();
}

}  // namespace N_game
