#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/flow/start/StateTitle.h"
#include "board/ObjectMan.h"
#include "board/pegs/PopulatePegs.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroDefinition.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemInstance.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/profile/RunParameters.h"
#include "save/ConsoleSaveUtilities.h"
#include "save/DuskbannerStorage.h"
#include "save/OlderSave.h"
#include "save/SavedAsText.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GPGHelper.h"
#include "slot_file_generated.h"

using namespace N_game;
using engine::Bytes;
using testing::HasSubstr;

namespace {

class SavedRun : public testing::Test {
 protected:
  SavedRun() { EXPECT_TRUE(player.reaches<StateTitle>()); }

  static Profile& profile() { return *Profile::singleton(); }
  static constexpr auto rootTable = "N_saveData.DuskbannerSaveData";

  Bytes& file() { return player.bed->files.files.at("test/slot0_save.dk"); }
  std::string text() { return savedAsText(file(), rootTable); }

  static void startRun() {
    profile().startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Dryad, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false,
        false, 0));
    profile().generateNewActMap();
    profile().modifyLoot(345);
    profile().trackDialogSeen(*profile().availableDialogs().front());
  }

  void forgetOlderSave() { player.bed->files.files.erase("test/LAST_slot0_save.dk"); }

  // As on the way back to the title.
  static void leaveRun() {
    profile().resetRunData();
    BuffMan::reset();
    ObjectMan::getHeroBase()->object().destroyNow();
  }

  Player player;
};

}  // namespace

TEST_F(SavedRun, ARunComesBackAsItWas) {
  startRun();
  DuskbannerStorage::saveGame(0);
  std::string before = text();
  leaveRun();

  ASSERT_TRUE(DuskbannerStorage::loadProfile(0));
  EXPECT_TRUE(profile().hasActiveRun());
  ASSERT_TRUE(DuskbannerStorage::loadActiveRun(0));
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0));
  DuskbannerStorage::saveGame(0);
  const std::string session = R"("SessionId": )";
  before.replace(before.find(session + "1"), session.size() + 1, session + "2");
  EXPECT_EQ(text(), before);
}

TEST_F(SavedRun, AStoredRunIsNotLostBeforeItIsTakenUpAgain) {
  startRun();
  DuskbannerStorage::saveGame(0);
  const Bytes stored = file();
  leaveRun();
  ASSERT_TRUE(DuskbannerStorage::loadProfile(0));
  DuskbannerStorage::saveGame(0);
  EXPECT_EQ(file(), stored);
}

TEST_F(SavedRun, CanBeContinuedOnceItIsSaved) {
  profile().DEBUG_skipAllTutorials();
  startRun();
  leaveRun();
  EXPECT_FALSE(profile().hasActiveRun()) << "the file holds none, or another one";
  startRun();
  DuskbannerStorage::saveGame(0);
  leaveRun();
  EXPECT_TRUE(profile().hasActiveRun());
}

// Who leaves the practice board has not yet had it.
TEST_F(SavedRun, UsesUpTheWheelsGiftOnceItIsSaved) {
  const ItemDefinition* gift = GameParams::getItemDefinition("LuckyButton");
  ASSERT_TRUE(gift);
  const auto setOut = [] {
    startRun();
    profile().setEndOfRunTrinket(nullptr);  // as where a hero is chosen
  };
  profile().setEndOfRunTrinket(gift);
  setOut();
  leaveRun();
  EXPECT_EQ(profile().endOfRunTrinket(), gift);
  setOut();
  DuskbannerStorage::saveGame(0);
  leaveRun();
  EXPECT_FALSE(profile().endOfRunTrinket());
}

TEST_F(SavedRun, ADamagedRunCostsOnlyTheRun) {
  startRun();
  DuskbannerStorage::saveGame(0);
  std::string damaged = text();
  damaged.replace(damaged.find(R"("RowCount": )") + 12, 2, "99");
  file() = textAsSave(damaged, rootTable);
  const Bytes stored = file();
  leaveRun();
  ASSERT_TRUE(DuskbannerStorage::loadProfile(0));
  EXPECT_FALSE(DuskbannerStorage::loadActiveRun(0));
  EXPECT_THAT(player.bed->messages,
              testing::Contains(HasSubstr("slot0_save.dk: the map is larger")));
  EXPECT_EQ(profile().mapState(), nullptr);

  profile().clearHasActiveRun();
  DuskbannerStorage::saveGame(0);
  EXPECT_EQ(player.bed->files.files.at("test/DAMAGED_slot0_save.dk"), stored);
}

// Unless that one is of the run before.
TEST_F(SavedRun, ADamagedRunGivesWayToTheSaveBefore) {
  startRun();
  for (const bool isSameRun : {false, true}) {
    DuskbannerStorage::saveGame(0);
    if (!isSameRun) startRun();
    DuskbannerStorage::saveGame(0);
    std::string damaged = text();
    damaged.replace(damaged.find(R"("RowCount": )") + 12, 2, "99");
    file() = textAsSave(damaged, rootTable);
    leaveRun();
    ASSERT_TRUE(DuskbannerStorage::loadProfile(0));
    EXPECT_EQ(DuskbannerStorage::loadActiveRun(0), isSameRun);
    EXPECT_EQ(tellOlderSave(), isSameRun);
    if (!isSameRun) startRun();
  }
  EXPECT_TRUE(DuskbannerStorage::loadActiveBoard(0));
  EXPECT_EQ(profile().loot(), 345);
}

// Another version may call them otherwise.
TEST_F(SavedRun, TheHeroAndWhatHeWearsDoWhatTheyDoToday) {
  startRun();
  const auto* pot = player.bed->content.find<ItemDefinition>("StewPot");
  const auto* extra = player.bed->content.find<BonusProperty>("Extra_SoftLanding");
  ObjectMan::getHeroState()->setItem(
      std::make_shared<ItemInstance>(pot, ItemInstance::BonusProperties{extra}, 0), true, -1);
  DuskbannerStorage::saveGame(0);
  std::string older = text();
  for (const std::string_view name :
       {"ItemDefinition/StewPot/", "BonusProperty/Extra_Soft", "IBumpAMonster"}) {
    for (std::size_t at; (at = older.find(name)) != older.npos;) older.replace(at, 13, "Armor");
  }
  file() = textAsSave(older, rootTable);
  leaveRun();
  ASSERT_TRUE(DuskbannerStorage::loadProfile(0));
  ASSERT_TRUE(DuskbannerStorage::loadActiveRun(0));
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0));
  const auto& blocks = ObjectMan::getHeroActor()->triggerBlocks();
  const auto doesTheSame = [](const Trigger& a, const Trigger& b) {
    return a.condition == b.condition && a.actions == b.actions;
  };
  for (const TriggerBlock* today : {&pot->equipTriggerBlock, &extra->triggerBlock(),
                                    &ObjectMan::getHeroState()->definition().startingTriggers}) {
    ASSERT_EQ(std::ranges::count(blocks, today->id, &TriggerBlock::id), 1) << today->id;
    const auto restored = std::ranges::find(blocks, today->id, &TriggerBlock::id);
    EXPECT_TRUE(std::ranges::equal(restored->triggers, today->triggers, doesTheSame)) << today->id;
  }
}

TEST_F(SavedRun, WhatFailsToLoadChangesNothing) {
  struct {
    const char* piece;
    const char* instead;
    bool (*load)(int slot);
  } cases[] = {
      {R"("HasKilledWorldBoss": [)", R"("HasKilledWorldBoss": [true, )",
       DuskbannerStorage::loadProfile},
      {R"("RelicUnlockStates": [)", R"("RelicUnlockStates": [1, )", DuskbannerStorage::loadProfile},
      {R"("RelicActiveStates": [)", R"("RelicActiveStates": [true, )",
       DuskbannerStorage::loadProfile},
      {R"("MasteredRelics": [)", R"("MasteredRelics": [true, )", DuskbannerStorage::loadProfile},
      {R"("GiftGiverWOWTrinketsUnlocked": [)", R"("GiftGiverWOWTrinketsUnlocked": [true, )",
       DuskbannerStorage::loadProfile},
      {R"("EncoreRankDataPerHero": [)", R"("EncoreRankDataPerHero": [{}, )",
       DuskbannerStorage::loadProfile},
      {R"("RankTopScores": [)", R"("RankTopScores": [7, )", DuskbannerStorage::loadProfile},
      {R"("RunReviewPanelQualities": [)", R"("RunReviewPanelQualities": [1, )",
       DuskbannerStorage::loadActiveRun},
      {R"("LastNodeId": )", R"("CurrentWorldIndex": -1, "LastNodeId": )",
       DuskbannerStorage::loadActiveRun},
      {R"("RunParameters": )", R"("EncoreRank": 7, "RunParameters": )",
       DuskbannerStorage::loadActiveRun},
      {R"("Abilities": [)", R"("Abilities": [{}, )", DuskbannerStorage::loadActiveRun},
  };
  startRun();
  DuskbannerStorage::saveGame(0);
  const std::string sound = text();
  for (const auto& [piece, instead, load] : cases) {
    std::string damaged = sound;
    ASSERT_NE(sound.find(piece), sound.npos) << piece;
    damaged.replace(sound.find(piece), std::strlen(piece), instead);
    file() = textAsSave(damaged, rootTable);
    forgetOlderSave();
    EXPECT_FALSE(load(0)) << piece;
    DuskbannerStorage::saveGame(0);
    EXPECT_EQ(text(), sound) << piece;
  }
}

TEST_F(SavedRun, HeroesThatThisVersionDoesNotKnowArePassedOver) {
  DuskbannerStorage::saveGame(0);
  std::string withMore = text();
  for (const std::string list : {"ClassAttempts", "HasCompletedFirstRunAsClass"}) {
    const std::size_t place = withMore.find("]", withMore.find('"' + list));
    withMore.insert(place, list == "ClassAttempts" ? ", 3" : ", true");
  }
  const std::size_t relics = withMore.find("\"RelicsMasteredPerHero\": [") + 26;
  withMore.insert(relics, "{}, ");
  file() = textAsSave(withMore, rootTable);
  EXPECT_TRUE(DuskbannerStorage::loadProfile(0));
}

TEST_F(SavedRun, ADamagedProfileChangesNothingAndIsKept) {
  DuskbannerStorage::saveGame(0);
  const std::string before = text();
  const Bytes damaged(file().begin(), file().end() - 40);
  file() = damaged;
  forgetOlderSave();
  EXPECT_FALSE(DuskbannerStorage::loadProfile(0));
  DuskbannerStorage::saveGame(0);
  EXPECT_EQ(text(), before);
  EXPECT_EQ(player.bed->files.files.at("test/DAMAGED_slot0_save.dk"), damaged);
}

// Whether its tables are torn, or hold what no profile can.
TEST_F(SavedRun, ADamagedProfileGivesWayToTheOneBeforeAndThePlayerIsTold) {
  for (const bool isTorn : {true, false}) {
    profile().unlockScarab();
    DuskbannerStorage::saveGame(0);
    DuskbannerStorage::saveGame(0);
    std::string damaged = text();
    const std::string list = R"("HasKilledWorldBoss": [)";
    damaged.insert(damaged.find(list) + list.size(), "true, ");
    file() = isTorn ? Bytes(file().begin(), file().end() - 40) : textAsSave(damaged, rootTable);
    profile().initialize(0);
    EXPECT_FALSE(tellOlderSave());
    ASSERT_TRUE(DuskbannerStorage::loadProfile(0)) << isTorn;
    EXPECT_TRUE(profile().hasUnlockedScarab());
    EXPECT_TRUE(tellOlderSave());
  }
}

TEST_F(SavedRun, ABoardComesBackWhileItIsAnnounced) {
  struct Diary : engine::Living {
    void begin(const EventArgs&) { events.push_back("begin"); }
    void populate(const EventArgs& args) {
      const auto* board = args.get<PopulatePegsRequestedData>().boardSaveData;
      events.push_back("populate as in state " + std::to_string(board->CurrentBoardState()));
    }
    void finish(const EventArgs&) {
      events.push_back("finish in state " + engine::enumName(profile().currentBoardState()));
    }
    std::vector<std::string> events;
  } diary;
  N_application::Subscriptions events;
  events.join<&Diary::begin>(E_GameEvent::EGE_BeginLoadingActiveBoard, &diary);
  events.join<&Diary::populate>(E_GameEvent::EGE_PopulatePegsRequested, &diary);
  events.join<&Diary::finish>(E_GameEvent::EGE_FinishedLoadingActiveBoard, &diary);
  startRun();
  profile().updateCurrentBoardState(Profile::E_BoardState::PresentingExits);
  DuskbannerStorage::saveGame(0);
  profile().updateCurrentBoardState(Profile::E_BoardState::Normal);
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0));
  EXPECT_THAT(diary.events, testing::ElementsAre("begin", "populate as in state 1",
                                                 "finish in state PresentingExits"));
}

TEST_F(SavedRun, ASaveOfANewerVersionIsLeftAloneAndReported) {
  startRun();
  DuskbannerStorage::saveGame(0);
  Bytes payload = DuskbannerStorage::getConcatenatedSaveDataFromLocal();
  payload[0] = 5;
  ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
  GPGHelper::isSignedIn = true;
  ConsoleSaveUtilities::SetLastReadsFromRawData(payload);
  leaveRun();
  EXPECT_TRUE(DuskbannerStorage::loadProfile(0));
  EXPECT_FALSE(DuskbannerStorage::loadActiveRun(0));
  EXPECT_FALSE(profile().hasActiveRun());
  EXPECT_TRUE(profile().unsupportedSaveVersionDetected());
  GPGHelper::isSignedIn = false;
  ConsoleSaveUtilities::ClearLocalSaveData();
}

TEST_F(SavedRun, ADemoIsSavedApart) {
  const auto before = player.bed->files.files;
  TestDefinition demo;
  demo.isDemoMode = true;
  const GameDefinition& game = GameParams::definition();
  GameParams::init(&game, &demo);
  DuskbannerStorage::saveGame(0);
  GameParams::init(&game, nullptr);
  auto after = player.bed->files.files;
  EXPECT_EQ(after.erase("test/slot777_save.dk"), 1u);
  EXPECT_EQ(after, before);
}
