#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "save/DuskbannerStorage.h"
#include "save/Meta.h"
#include "services/ScriptedGamesService.h"
#include "services/leaderboards/PlayerInfoDatabase.h"
#include "services/platform/GPGSaveHelper.h"

namespace {

using namespace N_game;
using Status = GamesService::Status;

// The player's account, without the rest of the game.
class CloudSaves : public testing::Test {
 protected:
  CloudSaves() {
    ConsoleHelper::IsCurrentlyOnTitleScreen = true;
    *Meta::singleton() = {};
    GPGHelper::authenticate();
  }
  void signIn() {
    service.signIns.back()(Status::Success);
    service.answerAll();
  }
  void save(std::uint32_t score) { Meta::singleton()->updateTopScore(0, score); }
  std::uint32_t savedScore() {
    ConsoleSaveUtilities::SetLastReadsFromRawData(service.data);
    *Meta::singleton() = {};
    DuskbannerStorage::loadMeta();
    return Meta::singleton()->getTopScore(0);
  }

  ContentFolder folder;
  TestBed bed{folder.path()};
  ScriptedGamesService service;
};

TEST_F(CloudSaves, WhatWasSavedDuringAnUploadGoesUpAfterIt) {
  signIn();
  EXPECT_EQ(service.commits, 0) << "nothing has changed yet";
  save(1);
  save(2);  // the saved game is not open yet: goes with it
  service.answer();
  ASSERT_EQ(service.commits, 1);
  save(3);
  save(4);
  service.answerAll();
  EXPECT_EQ(service.commits, 2);
  EXPECT_EQ(savedScore(), 4u);
}

TEST_F(CloudSaves, AnAnswerCountsOnceAndNotForAnotherRequest) {
  signIn();
  save(1);
  const auto opened = service.requests.front();
  opened();
  opened();
  EXPECT_EQ(service.commits, 1);
  const auto written = service.requests.back();
  service.requests.clear();
  written();
  save(2);
  written();
  EXPECT_EQ(service.requests.size(), 1u) << "the second upload is still under way";
}

TEST_F(CloudSaves, SigningInAgainLeavesAnUploadAlone) {
  signIn();
  save(5);
  GPGHelper::tryManualSignIn();
  GPGHelper::tryManualSignIn();
  for (const auto& answer : service.signIns) answer(Status::Success);
  service.answerAll();
  EXPECT_EQ(service.commits, 1);
  EXPECT_EQ(savedScore(), 5u);
}

TEST_F(CloudSaves, AServiceThatFallsSilentIsAskedAgainWithTheNextSave) {
  signIn();
  save(1);
  service.requests.clear();
  bed.clock.seconds += 31;
  GPGHelper::update();
  save(2);
  service.answerAll();
  EXPECT_EQ(savedScore(), 2u);
}

TEST_F(CloudSaves, PlayedTimeGrowsByWhatWasPlayedSinceTheLastUpload) {
  signIn();
  save(1);
  service.answerAll();
  const auto before = service.game.totalTimePlayed;
  bed.clock.seconds = 30;
  save(2);
  service.answerAll();
  EXPECT_EQ((service.game.totalTimePlayed - before).count(), 30'000);
}

// --- The whole game on a phone

struct Sign {
  const char* name;
  std::optional<Status> signsIn;
  engine::Bytes data;
};

class OnAPhone : public testing::TestWithParam<Sign> {};

TEST_P(OnAPhone, TheTitleComesWhateverTheServiceSays) {
  ScriptedGamesService service;
  service.signsIn = GetParam().signsIn;
  service.answersAtOnce = true;
  service.data = GetParam().data;
  service.game.totalTimePlayed = std::chrono::milliseconds(service.data.empty() ? 0 : 1);
  const auto player = Player::with(Way::Touch);
  player->bed->clock.seconds = 11;  // a silent one is not waited for any longer
  EXPECT_TRUE(player->choose("Play"));
  EXPECT_TRUE(DuskbannerStorage::hasSaveGame(0));
  EXPECT_EQ(service.commits > 0,
            GetParam().signsIn == Status::Success && service.data.size() > 100);
}

INSTANTIATE_TEST_SUITE_P(
    And, OnAPhone,
    testing::Values(Sign{"IsSilent", {}, {}}, Sign{"Refuses", Status::Failed, {}},
                    Sign{"KnowsNothing", Status::Success, {}},
                    Sign{"TalksNonsense", Status::Success, engine::Bytes(60, 200)}),
    [](const auto& info) { return info.param.name; });

// Of a player who has seen the scarab on one phone and sits at another, where the service is late.
class CloudSaveOnTwoPhones : public testing::Test {
 protected:
  CloudSaveOnTwoPhones() {
    service.signsIn = Status::Success;
    service.answersAtOnce = true;
    {
      const auto phone = Player::with(Way::Touch);
      EXPECT_TRUE(phone->choose("Play"));
      Profile::singleton()->unlockScarab();
      DuskbannerStorage::saveGame(0);
    }
    ConsoleSaveUtilities::ClearLocalSaveData();
    GPGHelper::isSignedIn = false;
    service.answersAtOnce = false;
    other = Player::with(Way::Touch);
    EXPECT_TRUE(other->wait([&] { return other->isIn<StateTitle>(); }));
  }

  ScriptedGamesService service;
  std::unique_ptr<Player> other;
};

TEST_F(CloudSaveOnTwoPhones, FollowsThePlayerToAnotherDeviceButNotIntoTheMiddleOfARun) {
  EXPECT_FALSE(Profile::singleton()->hasUnlockedScarab());
  ConsoleHelper::IsCurrentlyOnTitleScreen = false;  // as if in a run
  service.answerAll();
  other->bed->frames(60);
  EXPECT_FALSE(Profile::singleton()->hasUnlockedScarab());
  ConsoleHelper::IsCurrentlyOnTitleScreen = true;
  EXPECT_TRUE(other->wait([] { return Profile::singleton()->hasUnlockedScarab(); }));
  EXPECT_TRUE(other->choose("Play"));
}

// A puzzle of the day counts as seen when its entry is left, as it is when the title closes.
TEST_F(CloudSaveOnTwoPhones, IsNotWrittenOverByTheTitleThatMakesRoomForIt) {
  Profile::singleton()->DEBUG_skipAllTutorials();
  Profile::singleton()->setDailyUnlockPromptAlreadyViewed();
  DuskbannerStorage::saveGame(0);
  ASSERT_TRUE(other->choose("Play"));
  other->bed->frames(120);
  ASSERT_TRUE(other->pressOn("Daily"));
  other->bed->frames(30);
  service.answerAll();
  EXPECT_TRUE(other->wait([] { return Profile::singleton()->hasUnlockedScarab(); }));
}

TEST(SignInButton, LetsAGuestSignInAndLeadsTheOthersToWhatTheServiceKeeps) {
  ScriptedGamesService service;
  service.signsIn = Status::Failed;
  const auto player = Player::with(Way::Touch);
  const auto press = [&](const char* name) {
    const bool isThere = player->pressOn(name);
    player->bed->frames(2);
    return isThere;
  };
  ASSERT_TRUE(player->wait([&] { return service.signIns.size() == 1; }));
  service.signsIn.reset();
  ASSERT_TRUE(player->wait([&] { return press("Leaderboards"); }));
  EXPECT_FALSE(press("Achievements"));
  ASSERT_EQ(service.signIns.size(), 2u);
  service.signIns.back()(Status::Success);
  player->bed->frames(2);
  EXPECT_TRUE(press("Leaderboards"));
  EXPECT_TRUE(press("Achievements"));
  EXPECT_THAT(service.shown, testing::ElementsAre("leaderboards", "achievements"));

  ASSERT_TRUE(player->choose("Records"));
  EXPECT_FALSE(press("Leaderboards")) << "another menu stands before it";
}

// Who is signed in only while the game starts finds all that the account holds, not just the
// profile.
TEST(CloudSave, BringsRecordsAndSettingsAlsoDuringTheSplash) {
  ScriptedGamesService service;
  service.signsIn = Status::Success;
  service.answersAtOnce = true;
  const auto records = [] { return PlayerInfoDatabase::singleton()->dbFile().entries.size(); };
  {
    const auto phone = Player::with(Way::Touch);
    ASSERT_TRUE(phone->choose("Play"));
    PlayerInfoSnapshot run;
    run.email = run.handle = "Mia";
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, run);
    Settings::singleton()->updateValue(Settings::E_Setting::MusicVolume, 0.25f);
    DuskbannerStorage::saveSettings(0);
    phone->bed->frames(2);
    ASSERT_EQ(records(), 1u);
  }
  ConsoleSaveUtilities::ClearLocalSaveData();
  GPGHelper::isSignedIn = false;
  service.signsIn.reset();
  service.signIns.clear();
  const auto other = Player::with(Way::Touch);
  ASSERT_TRUE(other->wait([&] { return !service.signIns.empty(); }));
  other->bed->frames(2);
  EXPECT_EQ(records(), 0u);
  service.signIns.back()(Status::Success);
  ASSERT_TRUE(other->wait([&] { return other->isIn<StateTitle>(); }));
  EXPECT_EQ(records(), 1u);
  EXPECT_EQ(Settings::singleton()->getFloatValue(Settings::E_Setting::MusicVolume), 0.25f);
}

}  // namespace
