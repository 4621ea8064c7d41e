#include "app/events/GameEventDispatcher.h"
#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "services/leaderboards/LeaderboardDetails.h"
#include "services/leaderboards/PlayerInfoDatabase.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;
using Board = LeaderboardProvider::E_Leaderboard;
using RunType = LeaderboardProvider::E_LeaderboardRunType;

namespace {

PlayerInfoSnapshot run(const std::string& name, int score) {
  return {{.handle = name, .email = name, .score = score}};
}
PlayerInfoSnapshot won(const std::string& name, std::uint32_t duration, std::uint32_t shots) {
  PlayerInfoSnapshot victory = run(name, 1);
  victory.isVictory = true;
  victory.duration = duration;
  victory.shotCount = shots;
  return victory;
}

class RunRecords : public testing::Test {
 protected:
  std::vector<std::string> top(Board board, RunType runType = RunType::Normal) const {
    std::vector<std::string> names;
    for (const DatabaseEntry& entry : file.getTopTenList(board, runType)) {
      names.push_back(entry.handle);
    }
    return names;
  }

  ContentFolder folder;
  TestBed bed{folder.path()};
  DatabaseFile file;
};

}  // namespace

TEST_F(RunRecords, ListTheBestTenAndEqualsInTheirOrder) {
  for (int i = 0; i < 12; ++i) file.submitEntry(run(std::string(1, 'a' + i), i % 2 ? 50 : 60));
  file.submitEntry(run("nothing", 0));
  EXPECT_THAT(top(Board::Score), ElementsAre("a", "c", "e", "g", "i", "k", "b", "d", "f", "h"));
  EXPECT_THAT(top(Board::COUNT), IsEmpty());
}

TEST_F(RunRecords, TimeAndShotsAreThoseOfVictories) {
  file.submitEntry(run("lost", 900));
  file.submitEntry(won("careful", 9000, 20));
  file.submitEntry(won("quick", 5000, 80));
  EXPECT_THAT(top(Board::Score), ElementsAre("lost", "careful", "quick"));
  EXPECT_THAT(top(Board::Duration), ElementsAre("quick", "careful"));
  EXPECT_THAT(top(Board::ShotCount), ElementsAre("careful", "quick"));
}

TEST_F(RunRecords, AWeeklyRunIsListedForItsWeek) {
  const int week = WeeklyChallengeMan::getCurrentWeeklyCount();
  for (const int id : {week - 2, week}) {
    PlayerInfoSnapshot weekly = run(std::to_string(id), 10);
    weekly.runType = RunType::Challenge;
    weekly.weeklyId = id;
    file.submitEntry(weekly);
  }
  EXPECT_THAT(top(Board::Score, RunType::Challenge), ElementsAre(std::to_string(week)));
  EXPECT_THAT(top(Board::Score, RunType::Chaos), IsEmpty());
  bed.clock.local += std::chrono::weeks(1);
  EXPECT_THAT(top(Board::Score, RunType::Challenge), IsEmpty());
}

TEST_F(RunRecords, OnlyABetterScoreTakesTheFormerPlaceAndABanStays) {
  file.submitEntry(run("one", 10));
  file.submitEntry(run("two", 20));
  PlayerInfoSnapshot banned = run("one", 5);
  banned.isBanned = true;
  file.submitEntry(banned);
  EXPECT_EQ(file.entries.find("one")->score, 10);
  EXPECT_EQ(file.lastSubmittedEntry().score, 10);
  file.submitEntry(run("one", 30));
  EXPECT_EQ(file.entries.begin()->second.score, 30);
  EXPECT_THAT(top(Board::Score), ElementsAre("two"));
  EXPECT_EQ(file.getTotalScore(), 20);
}

TEST_F(RunRecords, AnotherPlayersTableBringsItsNamesAndScoresOnly) {
  file.submitEntry(run("mine", 10));
  DatabaseFile other;
  other.submitEntry(won("theirs", 5000, 20));
  other.submitEntry(run("mine", 4));
  file.mergeNewFile(other);
  EXPECT_THAT(top(Board::Score), ElementsAre("mine", "theirs"));
  EXPECT_THAT(top(Board::Duration), IsEmpty());
  EXPECT_EQ(file.entries.find("mine")->score, 10);

  other.submitEntry(run("one too many", 6000));
  other.submitEntry(run("mine", 7000));
  EXPECT_EQ(file.mergeNewFile(other, 0), 0u);
  EXPECT_THAT(top(Board::Score), ElementsAre("mine", "theirs"));
}

TEST_F(RunRecords, TheOldestFairRunOfTheLastWeekIsTheNextToPublish) {
  const std::int64_t now = engine::ticksSinceYearOne(bed.clock.utcNow());
  constexpr std::int64_t day = std::int64_t{864'000'000'000};
  const auto submit = [&](const std::string& name, std::int64_t age) {
    PlayerInfoSnapshot recent = run(name, 10);
    recent.timestamp = now - age;
    recent.wasSeedOverridden = name == "seeded";
    recent.shouldSkipPublish = name == "skipped";
    file.submitEntry(recent);
  };
  submit("old", 7 * day);
  submit("seeded", day);
  submit("skipped", day + 1);
  EXPECT_FALSE(file.getRecentUnpublishedEntry());
  submit("first", 7 * day - 1);
  submit("second", 1);
  EXPECT_EQ(file.getRecentUnpublishedEntry()->handle, "first");
  file.markEntryAsPublished(now - 7 * day + 1);
  EXPECT_EQ(file.getRecentUnpublishedEntry()->handle, "second");
}

// A file with a number of its own in every field comes back as it was written.
TEST(SavedRunRecords, KeepEveryField) {
  const DatabaseEntry full{.handle = "<b>Bo</b>",
                           .email = "key",
                           .score = 1,
                           .explicitIndex = 2,
                           .heroType = E_Hero::EH_Dryad,
                           .isWarrior = true,
                           .isBanned = true,
                           .isLocalPlayer = true,
                           .isVictory = true,
                           .duration = 4'000'000'000,
                           .shotCount = 5,
                           .armorIndex = 6,
                           .weaponIndex = 7,
                           .skill1Index = 8,
                           .skill2Index = 9,
                           .relicMask = 10,
                           .extendedRelicMask = 11,
                           .timestamp = std::int64_t{1} << 60,
                           .wasPublished = true,
                           .wasSeedOverridden = true,
                           .runType = RunType::INVALID,
                           .weeklyId = 12,
                           .encoreRank = 13};
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted,
                                 PlayerInfoSnapshot{full});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, run("a", 3));
  player.bed->frames(2);
  player.restart();
  ASSERT_TRUE(player.reaches<StateTitle>());
  const auto& entries = PlayerInfoDatabase::singleton()->dbFile().entries;
  ASSERT_EQ(entries.size(), 2u);
  EXPECT_EQ(entries.begin()->first, "key");
  EXPECT_EQ(entries.begin()->second, full);
}

TEST(RunDetails, FitIntoOneNumberAndComeBack) {
  using Details = LeaderboardDetails;
  const DatabaseEntry dryad{.heroType = E_Hero::EH_Dryad,
                            .armorIndex = 3,
                            .weaponIndex = 16,
                            .skill1Index = 5,
                            .relicMask = 0x2001,
                            .extendedRelicMask = 0x800001,
                            .encoreRank = 2};
  const std::uint64_t packed = Details::getPackedDetails(dryad);
  EXPECT_EQ(packed, 0x12800001'02FA2001u);
  const auto low = static_cast<std::uint32_t>(packed);
  const auto high = static_cast<std::uint32_t>(packed >> 32);
  EXPECT_EQ(Details::getHeroType(low, high), E_Hero::EH_Dryad);
  EXPECT_EQ(Details::getArmorIndex(low), 3);
  EXPECT_EQ(Details::getWeaponIndex(low), 16);
  EXPECT_EQ(Details::getSkill1Index(low), 5);
  EXPECT_EQ(Details::getSkill2Index(low), 0);
  EXPECT_EQ(Details::getRelicMask(low), 0x2001u);
  EXPECT_EQ(Details::getExtendedEncoreRank(high), 2);
  EXPECT_EQ(Details::getExtendedRelicMask(high), 0x800001u);
}

// Records from elsewhere may lack their gear, and content may outgrow the numbers' room.
TEST(RunDetails, WhatDoesNotFitLeavesItsNeighboursAlone) {
  EXPECT_EQ(LeaderboardDetails::getPackedDetails({}), 0u);
  EXPECT_EQ(LeaderboardDetails::getPackedDetails({.armorIndex = 99, .skill2Index = 99}),
            0x0F01C000u);
  EXPECT_EQ(LeaderboardDetails::getPackedDetails(
                {.relicMask = -1, .extendedRelicMask = ~0u, .encoreRank = 99}),
            0x0FFFFFFF'00003FFFu);
}
