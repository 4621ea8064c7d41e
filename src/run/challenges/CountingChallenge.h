#pragma once

#include "run/challenges/ChallengeInstance.h"

namespace N_game {

// Counts something up to a goal: in a shot, on a board, or for as long as it takes.
class CountingChallenge : public Challenge {
 public:
  void init(ChallengeInstance& mine) const override { mine.resume(_counter); }
  void registerEvents(ChallengeInstance& mine) const override;
  std::string playerFacingUICount(const ChallengeInstance& mine) const override;

 protected:
  explicit CountingChallenge(const char* counter) : _counter(counter) {}
  void add(ChallengeInstance& mine, int amount) const;

  const char* _counter;  // its name in saves
  int _goal = 0;
  bool _displayCountInUI = false;
  bool _inOneTurn = false;  // every turn counts from 0 again
  bool _inOneBoard = false;

 private:
  void onBoardStart(ChallengeInstance& mine) const;
  void onRoundBeginning(ChallengeInstance& mine) const;
};

std::string countText(int reached, int goal);  // "(2/5)"

}  // namespace N_game
