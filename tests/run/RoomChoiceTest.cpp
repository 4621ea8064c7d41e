#include <algorithm>

#include "app/flow/board/RoomChoice.h"
#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/RunDetails.h"

using namespace N_game;
using testing::Contains;

namespace {

// In the first room of a run.
class RoomChoice : public testing::Test {
 protected:
  RoomChoice() {
    EXPECT_TRUE(player.reaches<StateTitle>());
    player.bed->frames(30);  // the title sends the last run's hero away
    profile().startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Rogue, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false,
        false, 0));
    profile().generateNewActMap();
    first = chooseRoom(false);
  }
  static Profile& profile() { return *Profile::singleton(); }

  Player player;
  GameSetupInfo first;
};

}  // namespace

TEST_F(RoomChoice, BoardsThatTheRunHasNotSeenComeFirst) {
  const std::vector<std::string>& boards = first.nodeDefinition->boardSceneIds;
  ASSERT_GT(boards.size(), 1u);
  for (const std::string& unseen : boards) {
    profile().usedBoardScenes() = boards;
    std::erase(profile().usedBoardScenes(), unseen);
    EXPECT_EQ(chooseRoom(false).requiredSceneIds.at(1), unseen);
  }
  EXPECT_THAT(boards, Contains(chooseRoom(false).requiredSceneIds.at(1))) << "none is left";
}

TEST_F(RoomChoice, EachActHasBoardsThatNoOtherHas) {
  std::map<std::string, std::set<int>> actsOf;
  for (int act = 0; act < 3; ++act) {
    for (int land = 0; land < 3; ++land) {
      for (const std::string& board : GameParams::getNodeForBiome(land, act)->boardSceneIds) {
        actsOf[board].insert(act);
      }
    }
  }
  for (int act = 0; act < 3; ++act) {
    const std::set<int> only{act};
    const auto isInNoOther = [&](const auto& board) { return board.second == only; };
    EXPECT_GE(std::ranges::count_if(actsOf, isInNoOther), 3) << "act " << act + 1;
  }
}

TEST_F(RoomChoice, WhatTheSavedRoomHasLostIsReplaced) {
  profile().setLastBackgroundIndex(99);
  const GameSetupInfo withBackground = chooseRoom(true);
  EXPECT_TRUE(withBackground.isLoadingSavedGame) << "the board is as it was left";
  EXPECT_EQ(withBackground.requiredSceneIds, first.requiredSceneIds);

  profile().setLastBoardID("board_of_old");
  const GameSetupInfo withBoard = chooseRoom(true);
  EXPECT_FALSE(withBoard.isLoadingSavedGame);
  EXPECT_EQ(withBoard.nodeDefinition, first.nodeDefinition);
  EXPECT_THAT(first.nodeDefinition->boardSceneIds, Contains(withBoard.requiredSceneIds.at(1)));

  profile().setLastNodeId("RoomOfOld");
  EXPECT_EQ(chooseRoom(true).nodeDefinition, first.nodeDefinition);
}

TEST_F(RoomChoice, NoElitePlaysTwiceWhileAnotherIsLeft) {
  const std::size_t count = profile().eliteRoomsFallbacksNotUsed().size();
  std::set<const NodeDefinition*> elites;
  for (std::size_t room = 0; room <= count; ++room) {
    profile().mapState()->currentRoom()->specialRoomDef =
        SpecialRoomDefinition{.roomType = E_SpecialRoomType::Elite};
    elites.insert(chooseRoom(false).nodeDefinition);
    EXPECT_EQ(elites.size(), std::min(room + 1, count));
  }
}

// Whoever hasn't earned it gets the same rooms from the same seed.
TEST_F(RoomChoice, TheMittensRoomWaitsOnlyForWhoeverEarnedItInRunsOfTheirOwn) {
  const auto hasMitten = [](bool isShared) {
    bool isMet = false;
    for (int room = 0; room < 24; ++room) {
      if (room % 3 == 0) {
        profile().startNewRun(RunDetails::createNormalRunDetails(
            E_Hero::EH_Rogue, room, ApplicationStateMachine::singleton()->normalRunParameters(),
            isShared, false, 0));
        profile().generateNewActMap();
      }
      profile().mapState()->currentRoom()->specialRoomDef =
          SpecialRoomDefinition{.roomType = E_SpecialRoomType::Elite};
      isMet |= chooseRoom(false).nodeDefinition->name() == "EliteMitten";
    }
    return isMet;
  };
  EXPECT_FALSE(hasMitten(false));
  profile().unlockGiftGiverEliteFight();
  EXPECT_TRUE(hasMitten(false));
  EXPECT_FALSE(hasMitten(true));
}
