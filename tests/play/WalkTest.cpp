#include "GameEventDiary.h"
#include "app/flow/board/StateGameBoard.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/board/StateResolution.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateLedgerIntro.h"
#include "app/flow/start/StateTitle.h"
#include "board/ObjectMan.h"
#include "board/floor/SpikeTrapScheduler.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "hud/map/UIMapScreen.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/map/MapState.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleMan.h"
#include "save/SavedAsText.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;

namespace {

const Profile& profile() { return *Profile::singleton(); }

auto raisedFloors(const Player& player) {
  const auto all = player.bed->engine->findAll<SpikeTrapScheduler>();
  return std::count_if(all.begin(), all.end(), [](auto* floor) { return floor->isActive(); });
}

// Each of these begins where the one before it has led.

void chooseFirstHero(Player& player) {
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.reaches<StateLedgerIntro>()) << "the host greets";
  ASSERT_TRUE(player.goesOnTo<StateCharacterSelect>());
  ASSERT_TRUE(player.goesOnTo<StateGameBoard>());
}

// In a moment; then down on the stage and out by a door, each by a shot.
void winBoard(Player& player) {
  ASSERT_TRUE(player.goesOnTo<StatePlaying>()) << "there may be a dialog";
  EXPECT_EQ(raisedFloors(player), 1);
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StatePresentExits>()) << "there may be a chest";
  ASSERT_TRUE(player.goesOnTo<StateMap>());
}

// On the spikes. The cushion may save the hero, again and again.
void die(Player& player) {
  while (!player.isIn<StateDemoEndFlow>()) {
    ASSERT_TRUE(player.goesOnTo<StatePlaying>());
    player.exhaustHero();
    const int round = profile().getCurrentRoundIndex();
    ASSERT_TRUE(player.goesOnTo([&] {
      return player.isIn<StateDemoEndFlow>() || profile().getCurrentRoundIndex() > round;
    }));
  }
}

void dieOnBoard(Player& player) {
  die(player);
  ASSERT_TRUE(player.reaches<StateRunReview>());
  ASSERT_TRUE(player.goesOnTo<StateTitle>());
  ASSERT_TRUE(player.reaches<StateTitle>());
}

// Where the map shows the hero: at the last of its stickers, somewhere on the room.
engine::Vec2 placeOnMap(const Player& player) {
  const std::vector<UIMapScreen*> map = player.bed->engine->findAll<UIMapScreen>();
  engine::Vec2 place(0);
  for (const engine::SceneObject* part :
       map.at(0)->object().findPath("Hanging/Cloth/Scroll/Rooms")->children()) {
    if (part->name() == "Sticker") place = engine::Vec2(part->position());
  }
  return glm::round(place / 4.0f);
}

class WalkBy : public testing::TestWithParam<Way> {};

TEST_P(WalkBy, FromTheFirstPictureThroughATutorialAndARunBackToTheTitle) {
  const std::unique_ptr<Player> hands = Player::with(GetParam());
  Player& player = *hands;
  chooseFirstHero(player);
  EXPECT_EQ(profile().lastNodeId(), "Practice");
  EXPECT_FALSE(profile().hasCompletedFirstRunTutorial());
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  EXPECT_LT(player.bed->clock.seconds, 60) << "until the first shot";

  winBoard(player);
  EXPECT_TRUE(profile().hasCompletedFirstRunTutorial());
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_NE(profile().lastNodeId(), "Practice");
  const engine::Vec2 firstRoom = profile().mapState()->currentPosition();

  winBoard(player);
  EXPECT_NE(profile().mapState()->currentPosition(), firstRoom);

  Profile::singleton()->setDailyUnlockPromptAlreadyViewed();  // what is new is told once
  dieOnBoard(player);
  EXPECT_FALSE(profile().hasActiveRun());
  player.presses = 0;
  EXPECT_TRUE(player.choose("Normal")) << "the title shows the kinds of runs";
  EXPECT_TRUE(player.reaches<StateCharacterSelect>()) << "the host greets only once";
  player.bed->frames(180);
  player.goOn();
  EXPECT_TRUE(player.reaches<StateGameBoard>());
  EXPECT_EQ(player.presses, 2);
}

INSTANTIATE_TEST_SUITE_P(, WalkBy,
                         testing::Values(Way::Keys, Way::Pad, Way::Mouse, Way::Touch,
                                         Way::TouchAtTheDesk),
                         [](const auto& info) { return engine::enumName(info.param); });

// The first board of all, where nobody gets hurt.
TEST(Walk, ABoardIsWonByAimingAtItsMonsters) {
  const std::unique_ptr<Player> hands = Player::with(Way::Mouse);
  Player& player = *hands;
  chooseFirstHero(player);
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  const auto isBeaten = [] { return ObjectMan::hasDefeatedRequiredEnemies(); };
  const auto hasNextShot = [&] {
    return player.isIn<StatePlaying>() && ObjectMan::getHeroModel()->isInBallista();
  };
  for (int shot = 0; shot < 20 && !isBeaten(); ++shot) {
    ASSERT_TRUE(player.wait([&] { return player.readOn(), hasNextShot(); }));
    player.shootAtMonster();
    ASSERT_TRUE(player.wait([&] { return player.readOn(), isBeaten() || hasNextShot(); }));
  }
  EXPECT_TRUE(isBeaten());
  EXPECT_TRUE(player.goesOnTo<StateMap>());
  EXPECT_EQ(ObjectMan::getHeroState()->health(), ObjectMan::getHeroState()->maxHealth());
}

TEST(Walk, TheMapMayBeLookedAtBeforeTheFirstRunHasBegun) {
  Player player;
  chooseFirstHero(player);
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  for (const engine::Key key : {engine::Key::M, engine::Key::Escape}) {
    player.tap(key);
    player.bed->frames(90);
  }
  winBoard(player);
  EXPECT_TRUE(player.reaches<StatePlaying>());
}

TEST(Walk, ARunGoesOnAfterTheProgramWasClosed) {
  Player player;
  chooseFirstHero(player);
  for (int board = 0; board < 10 && profile().runReviewLastScore() == 0; ++board) {
    winBoard(player);
    ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  }
  EXPECT_GT(profile().runReviewLastScore(), 0) << "everything was explained, and the house counted";
  const std::string node = profile().lastNodeId();
  const std::uint64_t seed = profile().activeRunDetails()->seed();
  const engine::Vec2 place = placeOnMap(player);

  player.restart();
  player.presses = 0;
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.wait([&] { return player.isIn<StatePlaying>(); }));
  EXPECT_EQ(player.presses, 1);
  EXPECT_EQ(profile().lastNodeId(), node);
  EXPECT_EQ(profile().activeRunDetails()->seed(), seed);
  EXPECT_EQ(placeOnMap(player), place);

  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
  player.restart();
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
  EXPECT_TRUE(player.goesOnTo<StateMap>());
}

// Ranks with woes are also open to heroes who have never played.
TEST(Walk, WhoHadToPractiseGetsHisFirstWoeBeforeTheFirstRoom) {
  Player player;
  chooseFirstHero(player);
  RuleMan::singleton()->addActiveRule(GameParams::getRuleDefinition("Rule_WheelOfWoes"));
  winBoard(player);
  EXPECT_EQ(ObjectMan::getHeroState()->getWoeTrinkets().size(), 1u);
  EXPECT_EQ(profile().getCurrentLevelIndex(), 1);
}

// Whether a relic took it or a woe, whose rule comes back after the board that was saved.
TEST(Walk, NobodyAsksForTheCushionThatIsGone) {
  const auto isAskedFor = [] {
    return DialogSequenceDatabase::getAllowedDialogSequenceById("DARE_SOFTLANDING") != nullptr;
  };
  {
    Player player(Player::OnBoard{.node = "Meadow", .relics = {E_Relic::Update1_01}});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    EXPECT_FALSE(isAskedFor()) << "Bedsprings";
  }
  Player player;
  chooseFirstHero(player);
  winBoard(player);
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_TRUE(isAskedFor());
  ObjectMan::getHeroState()->setItem(
      std::make_shared<ItemInstance>(GameParams::getItemDefinition("FlatCushion"),
                                     ItemInstance::BonusProperties(), 0),
      true, -1);
  winBoard(player);
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_FALSE(isAskedFor());

  player.restart();
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_FALSE(isAskedFor());
  winBoard(player);
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_FALSE(isAskedFor());
}

TEST(Walk, ARunGoesOnAfterItsReview) {
  Player player;
  chooseFirstHero(player);
  for (int board = 0; board < 10 && profile().runReviewLastScore() == 0; ++board) winBoard(player);
  ASSERT_GT(profile().runReviewLastScore(), 0);
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  player.restart();
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_GT(profile().runReviewLastScore(), 0);
}

TEST(Walk, WhatWasSaidAfterARunIsRememberedTheNextEvening) {
  Player player;
  chooseFirstHero(player);
  winBoard(player);
  dieOnBoard(player);
  const std::size_t said = profile().playerRecord().dialogsOnCooldown.size();
  player.restart();
  ASSERT_TRUE(player.reaches<StateTitle>());
  EXPECT_EQ(profile().playerRecord().dialogsOnCooldown.size(), said);
}

TEST(Walk, ARunGoesOnThoughItsBoardIsNoLongerInTheGame) {
  Player player;
  chooseFirstHero(player);
  winBoard(player);
  ASSERT_TRUE(player.reaches<StatePlaying>());

  constexpr auto table = "N_saveData.DuskbannerSaveData";
  engine::Bytes& save = player.bed->files.files.at("test/slot0_save.dk");
  std::string text = savedAsText(save, table);
  const std::string board = '"' + profile().lastBoardID() + '"';
  for (std::size_t at; (at = text.find(board)) != text.npos;) {
    text.replace(at, board.size(), "\"board_of_old\"");
  }
  save = textAsSave(text, table);
  player.restart();
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  EXPECT_FALSE(ObjectMan::hasDefeatedRequiredEnemies()) << "there is something to do";
  winBoard(player);
}

TEST(Walk, EveryBoardOfTheFirstRunIsAnnounced) {
  Player player;
  chooseFirstHero(player);
  GameEventDiary diary({E_GameEvent::EGE_BoardStart});
  for (int board = 0; board < 3; ++board) {
    ASSERT_TRUE(player.goesOnTo<StatePlaying>());
    EXPECT_EQ(diary.take().size(), 1u) << board;
    winBoard(player);
  }
}

TEST(Walk, ThePuzzleOfTheDayOpensAfterTheTutorial) {
  Player player;
  chooseFirstHero(player);
  winBoard(player);
  dieOnBoard(player);
  ASSERT_TRUE(player.choose("Daily"));
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_EQ(profile().activeRunType(), E_RunType::DailyPuzzle);
  die(player);
  player.bed->frames(150);
  EXPECT_TRUE(player.isIn<StateDemoEndFlow>()) << "while one reads that it is lost";
  EXPECT_FALSE(profile().hasActiveRun()) << "which it stays, whoever closes the game now";
  EXPECT_TRUE(player.reaches<StateTitle>()) << "without a review";
}

TEST(Walk, ThePuzzleOfTheDayIsWonAtItsBoss) {
  Player player;
  chooseFirstHero(player);
  winBoard(player);
  dieOnBoard(player);
  ASSERT_TRUE(player.choose("Daily"));
  ASSERT_TRUE(player.reaches<StatePlaying>());
  while (!profile().mapState()->currentRoom()->isWorldEndRoom) {
    winBoard(player);
    ASSERT_TRUE(player.reaches<StatePlaying>());
  }
  player.defeatMonsters();
  EXPECT_TRUE(player.goesOnTo<StateTitle>());
  EXPECT_FALSE(profile().hasActiveRun());
  EXPECT_EQ(profile().dailyCompletedIDs().size(), 1u);
}

TEST(Walk, ARunIsWonAtTheLastBossAndHasOpenedTheWeeklyChallenge) {
  Player player;
  chooseFirstHero(player);
  const auto isAtLastBoss = [] {
    return profile().currentWorldIndex() == 2 && profile().lastNodeId() == "BehindTheCurtain";
  };
  while (!isAtLastBoss()) {
    ASSERT_TRUE(player.goesOnTo<StatePlaying>());
    if (!isAtLastBoss()) winBoard(player);
    ASSERT_FALSE(HasFatalFailure());
    ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  }
  player.defeatMonsters();
  const auto* torn = player.bed->content.find<PegDefinition>("CurtainTorn");
  ASSERT_TRUE(player.goesOnTo(
      [&] { return ObjectMan::hasActivePeg(torn) && player.isIn<StatePlaying>(); }));
  player.defeatMonsters();
  ASSERT_TRUE(player.reaches<StateRunReview>());
  EXPECT_FALSE(profile().hasActiveRun());
  ASSERT_TRUE(player.goesOnTo<StateTitle>());
  ASSERT_TRUE(player.choose("Weekly"));
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  EXPECT_EQ(profile().activeRunType(), E_RunType::WeeklyChallenge);
}

TEST(Walk, AMissingSceneLeadsBackToTheTitle) {
  ContentFolder folder;
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  std::filesystem::remove(folder.path() / "scenes/game.json");
  Player player(folder.path());

  chooseFirstHero(player);
  EXPECT_TRUE(player.reaches<StateTitle>());
  EXPECT_TRUE(player.choose("Ok")) << "the notice";
  EXPECT_TRUE(player.choose("Play"));
}

TEST(Walk, AProfileThatCannotBeReadIsToldOf) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  for (auto& [name, bytes] : player.bed->files.files) {
    if (name.find("_save") != std::string::npos) bytes.assign(100, 7);
  }
  player.restart();
  EXPECT_TRUE(player.choose("Ok")) << "the notice";
  EXPECT_TRUE(player.choose("Play"));
}

TEST(Walk, AFullDiskIsToldOfOnceAndAgainWhenItHasRoom) {
  Player player;
  chooseFirstHero(player);
  player.bed->files.isFull = true;
  winBoard(player);
  EXPECT_TRUE(player.choose("Ok")) << "the notice";
  const auto playRound = [&] {
    ASSERT_TRUE(player.goesOnTo<StateResolution>());
    ASSERT_TRUE(player.reaches<StatePlaying>());
    player.bed->frames(120);
  };
  playRound();
  EXPECT_FALSE(player.selected());
  player.bed->files.isFull = false;
  playRound();
  EXPECT_TRUE(player.choose("Ok")) << "the good news";
}

TEST(Walk, TheGameBeginsAnewWhenThePlatformAsksForIt) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  ConsoleHelper::OnForceReturnToTitleScreen();
  ASSERT_TRUE(player.wait([] { return !ApplicationStateMachine::singleton(); }));
  EXPECT_TRUE(player.choose("Play"));
}

}  // namespace
