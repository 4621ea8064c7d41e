#include "run/challenges/CountingChallenge.h"

namespace N_game {

std::string countText(int reached, int goal) {
  return "(" + std::to_string(reached) + "/" + std::to_string(goal) + ")";
}

void CountingChallenge::registerEvents(ChallengeInstance& mine) const {
  mine.registerGameEvent<&CountingChallenge::onBoardStart>(E_GameEvent::EGE_BoardStart);
  mine.registerGameEvent<&CountingChallenge::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning);
}

std::string CountingChallenge::playerFacingUICount(const ChallengeInstance& mine) const {
  return _displayCountInUI ? countText(mine.get(_counter), _goal) : "";
}

void CountingChallenge::add(ChallengeInstance& mine, int amount) const {
  mine[_counter] += amount;
  if (mine[_counter] >= _goal) succeed();
}

void CountingChallenge::onBoardStart(ChallengeInstance& mine) const {
  if (_inOneBoard) mine[_counter] = 0;
}

void CountingChallenge::onRoundBeginning(ChallengeInstance& mine) const {
  if (_inOneTurn) mine[_counter] = 0;
}

}  // namespace N_game
