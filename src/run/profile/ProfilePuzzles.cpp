// The puzzles of the day and the challenges of the week.
#include "app/ListEx.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

bool isLastOneIn(const std::vector<int>& ids, const PuzzleRecord& puzzles) {
  return puzzles.hasTried && ListEx::Contains(ids, puzzles.lastStartedID);
}

}  // namespace

void Profile::setDailyCompleted(int rewardPointsToAdd) {
  PuzzleRecord& daily = _progress.daily;
  if (!daily.hasTried || isLastOneIn(daily.completedIDs, daily)) return;
  daily.completedIDs.push_back(daily.lastStartedID);
  _player.puzzlePoints += rewardPointsToAdd;
}

bool Profile::wasCurrentDailyAlreadyCompleted() const {
  return isLastOneIn(_progress.daily.completedIDs, _progress.daily);
}

bool Profile::wasCurrentWeeklyAlreadyFailed() const {
  return isLastOneIn(_progress.weekly.diedIDs, _progress.weekly);
}

bool Profile::wasCurrentWeeklyAlreadyCompleted() const {
  return isLastOneIn(_progress.weekly.completedIDs, _progress.weekly);
}

}  // namespace N_game
