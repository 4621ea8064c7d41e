#include "app/flow/start/StateTitle.h"
#include "board/ObjectMan.h"
#include "engine/system/Clock.h"
#include "heroes/HeroDefinition.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "play/Player.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/map/MapState.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

constexpr auto rogue = E_Hero::EH_Rogue;

// At the title.
class ProfileInPlay : public testing::Test {
 protected:
  ProfileInPlay() {
    EXPECT_TRUE(player.reaches<StateTitle>());
    player.bed->frames(30);
  }

  static Profile& profile() { return *Profile::singleton(); }
  static void startRun(E_Hero hero = rogue, int rank = 0) {
    profile().startNewRun(RunDetails::createNormalRunDetails(
        hero, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false, false, rank));
  }

  void makeRelics() {  // in place of the game's own
    auto& game = const_cast<GameDefinition&>(GameParams::definition());
    game.relicDefinitions.clear();
    for (RelicDefinition& relic : relics) game.relicDefinitions.push_back(&relic);
  }

  Player player;
  std::array<RelicDefinition, static_cast<std::size_t>(E_Relic::COUNT)> relics;
};

}  // namespace

TEST_F(ProfileInPlay, AVictoryEarnsTheRelicOfItsHeroBeforeThatOfItsRankBeforeAnyOther) {
  makeRelics();
  for (const int any : {3, 4, 5, 6}) relics[any].isUnlockedByRunCompletion = true;
  relics[4].requiredEncoreRankForUnlock = 2;
  relics[5].requiredHeroForUnlock = rogue;
  relics[5].requiredEncoreRankForUnlock = 2;
  relics[6].requiredHeroForUnlock = E_Hero::EH_Wizard;
  startRun(rogue, 2);
  std::vector<int> earned;
  for (int i = 0; i < 4; ++i) earned.push_back(static_cast<int>(profile().unlockNextRelic()));
  EXPECT_THAT(earned, ElementsAre(5, 4, 3, -1));
  EXPECT_EQ(profile().getRelicsUnlockedCount(), 4);
}

TEST_F(ProfileInPlay, RelicsRuleNormalRunsAndAreMasteredByWinning) {
  makeRelics();
  RuleDefinition twice, own;
  twice.grantDoubleTrinkets = own.noCushion = true;
  relics[1].ruleDefinitions = {&twice};
  relics[2].ruleDefinitions = {&own};
  relics[2].requiredHeroForUnlock = rogue;
  relics[2].requiredEncoreRankForUnlock = 5;
  relics[2].ignoreOnRequiredHeroAndRank = true;
  for (const int relic : {1, 2}) profile().setRelicActive(static_cast<E_Relic>(relic), true);
  for (const int rank : {4, 5}) {
    startRun(rogue, rank);
    EXPECT_TRUE(RuleMan::any(&RuleDefinition::grantDoubleTrinkets));
    EXPECT_EQ(RuleMan::any(&RuleDefinition::noCushion), rank == 4) << "the run that earns it";
  }
  profile().masterActiveRelics();
  profile().masterActiveRelics();
  EXPECT_THAT(profile().getRelicsMasteredThisRun(),
              ElementsAre(E_Relic::EveryoneHitsHarder, E_Relic::DoubleStatusEffects));
  EXPECT_TRUE(profile().checkIfRelicMasterByHero(static_cast<int>(rogue), 1));
  EXPECT_FALSE(profile().checkIfRelicMasterByHero(static_cast<int>(E_Hero::EH_Dryad), 1));

  profile().startNewRun(RunDetails::createDailyPuzzleRunDetails());
  EXPECT_FALSE(RuleMan::any(&RuleDefinition::grantDoubleTrinkets));
  RuleMan::singleton()->resetActiveRules();
}

TEST_F(ProfileInPlay, WorldsGoRoundWithoutEndAndTheSeventhMastersTheEndlessRelic) {
  makeRelics();
  constexpr auto endless = E_Relic::Update4_Encore_Bonus;
  profile().DEBUG_skipAllTutorials();
  profile().setRelicActive(endless, true);
  startRun();
  profile().generateNewActMap();
  for (int world = 0; world < 6; ++world) {
    EXPECT_EQ(profile().currentWorldIndexModEndless(), world % 3);
    EXPECT_EQ(profile().hasKilledWorldBoss(world % 3), world >= 3);
    EXPECT_NE(profile().getRelicUnlockState(endless), E_RelicState::Mastered);
    while (!profile().mapState()->currentRoom()->isWorldEndRoom) {
      const MapRoom& room = *profile().mapState()->currentRoom();
      const int before = profile().getCurrentLevelIndex();
      for (const auto exit :
           {MapRoom::E_Exit::Left, MapRoom::E_Exit::Middle, MapRoom::E_Exit::Right}) {
        if (!room.hasExit(exit)) continue;
        profile().finishLevel(exit);
        break;
      }
      ASSERT_EQ(profile().getCurrentLevelIndex(), before + 1);
    }
    profile().finishLevel(MapRoom::E_Exit::Middle);
  }
  EXPECT_TRUE(profile().hasUnlockedRandomPotions() && profile().hasUnlockedChaosRooms());
  EXPECT_EQ(profile().getRelicUnlockState(endless), E_RelicState::Mastered);
}

TEST_F(ProfileInPlay, NothingSpentInPracticeIsMissingInTheShow) {
  startRun();
  HeroState& hero = *ObjectMan::getHeroState();
  const float health = hero.health(), mana = hero.mana();
  hero.modifyHealth({.amount = -5});
  hero.modifyMana({.amount = -5});
  profile().setFirstRunTutorialComplete();
  EXPECT_EQ(hero.health(), health);
  EXPECT_EQ(hero.mana(), mana);
}

TEST_F(ProfileInPlay, GoldStopsAtTheLastNumber) {
  profile().modifyLoot(std::numeric_limits<int>::max());
  profile().modifyLoot(50);
  EXPECT_EQ(profile().loot(), std::numeric_limits<int>::max());
}

TEST_F(ProfileInPlay, WhoeverTakesOnlyArmorCanGoOnForEver) {
  startRun();
  const ItemInstance armor(GameParams::getHeroDefinition(rogue)->items[0], {}, 0);
  for (int room = 0; room < 100; ++room) profile().setLastItemDrop(armor);
  const DropWeights& weights = profile().runRecord().dropWeights;
  EXPECT_GT(weights.weapon, 1'000'000);
  EXPECT_LE(std::int64_t{weights.armor} + weights.weapon + weights.ability,
            std::numeric_limits<int>::max());
}

TEST_F(ProfileInPlay, APuzzleCountsOnceADay) {
  profile().setDailyCompleted(1);
  EXPECT_EQ(profile().totalPuzzlePoints(), 0) << "none was started";
  for (int day = 0; day < 2; ++day) {
    for (int time = 0; time < 2; ++time) {
      profile().startNewRun(RunDetails::createDailyPuzzleRunDetails());
      profile().setDailyCompleted(1);
    }
    player.bed->clock.local += std::chrono::days(1);
  }
  EXPECT_EQ(profile().totalPuzzlePoints(), 2);
  profile().startNewRun(RunDetails::createWeeklyChallengeRunDetails());
  profile().setWeeklyFailed(1);
  profile().setWeeklyCompleted(3);
  EXPECT_EQ(profile().totalPuzzlePoints(), 6) << "whoever lost may still win";
}

TEST_F(ProfileInPlay, WhatWasSaidRestsForThreeRuns) {
  startRun();
  const DialogSequenceData& said = *profile().availableDialogs().front();
  const auto isIn = [&](const DialogLists::List& list) {
    return std::find(list.begin(), list.end(), &said) != list.end();
  };
  profile().trackDialogSeen(said);
  EXPECT_FALSE(isIn(profile().availableDialogs()));
  for (int run = 1; run <= 4; ++run) {
    profile().resetRunData();
    startRun();
    EXPECT_TRUE(isIn(profile().availableDialogs()));
    EXPECT_EQ(isIn(profile().availableDialogsMinusRecentlySeen()), run == 4);
  }
}

TEST_F(ProfileInPlay, OneFilterOfAKeyHoldsWhateverItsCase) {
  profile().setRunDialogFilter({"MOOD", "Bad"});
  profile().setRunDialogFilter({"mood", "GOOD"});
  EXPECT_TRUE(profile().hasDialogFilter({"Mood", "good"}));
  EXPECT_FALSE(profile().hasDialogFilter({"MOOD", "Bad"}));
  profile().removeRunDialogFilter("MOOD");
  EXPECT_FALSE(profile().hasDialogFilter({"Mood", "good"}));
}

TEST_F(ProfileInPlay, ScarabsAreRememberedInTheirOrder) {
  profile().setScarabTargetIndex(5, 0);
  profile().setScarabTargetIndex(7, 3);  // the first two have no place yet
  EXPECT_TRUE(profile().savedAdditionalScarabPerchIndexes().empty());
  profile().setScarabTargetIndex(7, 1);
  profile().setScarabTargetIndex(8, 2);
  profile().setScarabTargetIndex(9, 1);
  EXPECT_EQ(profile().savedScarabPerchIndex(), 5);
  EXPECT_THAT(profile().savedAdditionalScarabPerchIndexes(), ElementsAre(9, 8));
}
