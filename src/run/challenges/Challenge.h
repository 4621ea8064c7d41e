#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Describe.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {

class BuffDefinition;
class ChallengeInstance;
class ItemDefinition;
struct PegTallyCompleteData;
struct SessionCompletedData;

// Something to achieve in a run, or over all of them. A kind says which events count and how; what
// was reached stands in the instance.
class Challenge : public engine::Asset {
 public:
  static void describe(engine::Describe<Challenge>&);

  std::string playerFacingDescription() const;
  virtual std::string playerFacingUICount(const ChallengeInstance&) const { return {}; }  // "(2/5)"

  int xpReward() const { return _xpReward; }
  const ItemDefinition* itemRewardOnSuccess() const { return _itemRewardOnSuccess; }
  const ItemDefinition* itemOnFail() const { return _itemOnFail; }
  const ItemDefinition* itemFor(bool succeeded) const {
    return succeeded ? _itemRewardOnSuccess : _itemOnFail;
  }
  const ItemDefinition* itemToRemoveOnSuccess() const { return _itemToRemoveOnSuccess; }
  const BuffDefinition* buffToApplyOnSuccess() const { return _buffToApplyOnSuccess; }
  GameAchievements::E_ChallengeAchievement challengeAchievement() const {
    return _challengeAchievement;
  }
  bool isAchievement() const {
    return _challengeAchievement != GameAchievements::E_ChallengeAchievement::None;
  }

  // Counters begin at what a save has put there.
  virtual void init(ChallengeInstance&) const {}
  virtual void registerEvents(ChallengeInstance&) const = 0;

  // Called when a board ends. A challenge that has succeeded can no longer fail.
  void failAfterTally(ChallengeInstance&, const PegTallyCompleteData& tally) const;
  void failAfterVictory(ChallengeInstance&, const SessionCompletedData& session) const;

 protected:
  void succeed() const;
  void fail() const;
  void failIfOverdue() const;  // if it had to be done on this board

 private:
  // Authored
  TextId _playerFacingDescription;  // in the game table
  int _xpReward = 0;
  const ItemDefinition* _itemRewardOnSuccess = nullptr;
  const ItemDefinition* _itemOnFail = nullptr;
  const ItemDefinition* _itemToRemoveOnSuccess = nullptr;  // a trinket
  bool _mustCompleteNextBoard = false;
  GameAchievements::E_ChallengeAchievement _challengeAchievement =  // if any, it outlasts the run
      GameAchievements::E_ChallengeAchievement::None;
  const BuffDefinition* _buffToApplyOnSuccess = nullptr;
};

}  // namespace N_game
