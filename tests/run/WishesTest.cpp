#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "run/dialogs/LastShot.h"
#include "run/map/MapState.h"
#include "run/profile/RunDetails.h"
#include "run/profile/Wishes.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

using namespace N_game;
using testing::_;
using testing::Contains;
using testing::HasSubstr;

// Each names what is missing, and leaves with what it asked for.
TEST(Wishes, FollowWhatThePlayerHasReached) {
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  Profile& profile = *Profile::singleton();
  EXPECT_THAT(Wishes::nearest(1), testing::ElementsAre(HasSubstr("a new hero")));

  profile.addToPuzzlePieceTotal(5);
  EXPECT_THAT(Wishes::ofPuzzles(), HasSubstr("One puzzle piece to"));
  profile.addToPuzzlePieceTotal(1);
  EXPECT_THAT(Wishes::ofPuzzles(), HasSubstr("6 puzzle pieces to"));
  profile.addToPuzzlePieceTotal(1000);
  EXPECT_EQ(Wishes::ofPuzzles(), "");

  const auto ofWarrior = [] { return Wishes::nearest(9, E_Hero::EH_Warrior); };
  EXPECT_THAT(ofWarrior(), Contains("Warrior: a first victory"));
  profile.setEncoreRankCompleted(static_cast<int>(E_Hero::EH_Warrior), 3);
  EXPECT_THAT(ofWarrior(), Contains("Warrior: rank 4 waits"));
  profile.setEncoreRankCompleted(static_cast<int>(E_Hero::EH_Warrior), 6);
  EXPECT_THAT(ofWarrior(), testing::Not(Contains(testing::StartsWith("Warrior:"))));
}

TEST(Wishes, EndWithOneForAWholeSeason) {
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  Profile& profile = *Profile::singleton();
  profile.DEBUG_skipAllTutorials();
  profile.startNewRun(RunDetails::createNormalRunDetails(
      E_Hero::EH_Warrior, 1, ApplicationStateMachine::singleton()->normalRunParameters(), false,
      false, 0));
  profile.generateNewActMap();
  for (int act = 0; act < 3; ++act) {
    profile.mapState()->currentRoom()->isWorldEndRoom = true;
    profile.finishLevel(MapRoom::E_Exit::Left);
  }
  profile.setEncoreRankCompleted(static_cast<int>(E_Hero::EH_Rogue), 2);
  EXPECT_THAT(Wishes::nearest(3), testing::ElementsAre(_, _, HasSubstr("1 of 24")));
}

// It names the monster that was left, or the gold that was missing, by turns. The gold is that of
// the best run, as on the title's pages.
TEST(Wishes, SpeakOfTheRunThatHasEnded) {
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  LastShot::strongest = {"ParadeDragon", 95.4f};
  std::set<std::string> said;
  for (const int score : {100, 40, 40, 40}) {
    Profile::singleton()->startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Warrior, 1, ApplicationStateMachine::singleton()->normalRunParameters(), false,
        false, 0));
    PlayerInfoSnapshot end;
    end.score = score;
    Profile::singleton()->finalizeRun(end);
    said.insert(Wishes::afterRun());
  }
  LastShot::strongest = {};
  EXPECT_GE(said.size(), 2);
  const std::vector<std::string> onTitle = Wishes::nearest(9);
  for (const std::string& text : said) {
    if (text.find("gold short of <") == std::string::npos) continue;
    EXPECT_THAT(onTitle, testing::Contains(text));
  }
}
