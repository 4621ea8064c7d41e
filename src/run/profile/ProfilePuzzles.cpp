// The puzzles of the day and the challenges of the week.
#include "app/ListEx.h"
#include "run/profile/ProfileRecords.h"

namespace N_game {

using N_extensions::ListEx;
using Puzzle = PuzzleRecord;

void PuzzleRecord::start(int id) {
  hasTried = true;
  lastStartedID = id;
}

bool PuzzleRecord::isLastOneIn(std::vector<int> PuzzleRecord::* list) const {
  return hasTried && ListEx::Contains(this->*list, lastStartedID);
}

bool PuzzleRecord::finish(std::vector<int> PuzzleRecord::* list) {
  if (!hasTried || isLastOneIn(list)) return false;
  (this->*list).push_back(lastStartedID);
  return true;
}

const std::vector<int>& Profile::dailyCompletedIDs() const { return _progress.daily.completedIDs; }
int Profile::weeklyLastStartedID() const { return _progress.weekly.lastStartedID; }
int Profile::dailyLastViewedID() const { return _progress.daily.lastViewedID; }
int Profile::weeklyLastViewedID() const { return _progress.weekly.lastViewedID; }
int Profile::totalPuzzlePoints() const { return _player.puzzlePoints; }
int Profile::totalPuzzlePointsDisplayed() const { return _player.puzzlePointsDisplayed; }
void Profile::addToPuzzlePieceTotal(int amount) { _player.puzzlePoints += amount; }
void Profile::addToDisplayedPuzzlePoints(int amount) { _player.puzzlePointsDisplayed += amount; }

void Profile::setDailyCompleted(int rewardPointsToAdd) {
  if (_progress.daily.finish(&Puzzle::completedIDs)) addToPuzzlePieceTotal(rewardPointsToAdd);
}
void Profile::setWeeklyCompleted(int rewardPointsToAdd) {
  if (_progress.weekly.finish(&Puzzle::completedIDs)) addToPuzzlePieceTotal(rewardPointsToAdd);
}
void Profile::setWeeklyFailed(int rewardPointsToAdd) {
  if (_progress.weekly.finish(&Puzzle::diedIDs)) addToPuzzlePieceTotal(rewardPointsToAdd);
}

// Whoever wins after a defeat gets the rest of the points.
int Profile::endWeeklyChallenge(bool isVictory) {
  constexpr int lost = 1, won = 3;
  const int before = _player.puzzlePoints;
  if (isVictory) {
    setWeeklyCompleted(wasCurrentWeeklyAlreadyFailed() ? won - lost : won);
  } else if (!wasCurrentWeeklyAlreadyCompleted()) {
    setWeeklyFailed(lost);
  }
  return _player.puzzlePoints - before;
}

bool Profile::wasCurrentDailyAlreadyCompleted() const {
  return _progress.daily.isLastOneIn(&Puzzle::completedIDs);
}
bool Profile::wasCurrentWeeklyAlreadyCompleted() const {
  return _progress.weekly.isLastOneIn(&Puzzle::completedIDs);
}
bool Profile::wasCurrentWeeklyAlreadyFailed() const {
  return _progress.weekly.isLastOneIn(&Puzzle::diedIDs);
}

bool Profile::isDailyCompleteByID(int id) const {
  return ListEx::Contains(_progress.daily.completedIDs, id);
}
bool Profile::isWeeklyCompletedByID(int id) const {
  return ListEx::Contains(_progress.weekly.completedIDs, id);
}
bool Profile::isWeeklyAlreadyFailedByID(int id) const {
  return ListEx::Contains(_progress.weekly.diedIDs, id);
}

void Profile::setLastDailyViewed(int id) {
  _progress.daily.lastViewedID = std::max(_progress.daily.lastViewedID, id);
}
void Profile::setLastWeeklyViewed(int id) {
  _progress.weekly.lastViewedID = std::max(_progress.weekly.lastViewedID, id);
}

}  // namespace N_game
