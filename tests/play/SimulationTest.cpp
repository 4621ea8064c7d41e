#include <gmock/gmock.h>

#include <sstream>

#include "app/input/Control.h"
#include "autoplay/GameForOneRun.h"
#include "autoplay/Meeting.h"
#include "autoplay/SimulatedRun.h"
#include "autoplay/players/Wanderer.h"
#include "autoplay/surveys/LayoutSurvey.h"
#include "autoplay/surveys/ScreenSurvey.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/data/Content.h"
#include "engine/system/Log.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "run/profile/Profile.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;

namespace {

class AtTheDesk {
 protected:
  AtTheDesk() : _platform(ConsoleHelper::PlatformSpecificProperties) {
    ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
    engine::log().setPrinting(false);
  }
  ~AtTheDesk() {
    ConsoleHelper::PlatformSpecificProperties = _platform;
    engine::log().setPrinting(true);
  }

 private:
  N_platform::PlatformProperties _platform;
};

// What every change to the game or its content can break without being seen: a shot that never
// ends, a hero outside the walls, things that pile up, a run that gets no further.
class Simulation : public AtTheDesk, public testing::TestWithParam<RunPlan> {};
class Screens : public AtTheDesk, public testing::Test {};
class Layouts : public AtTheDesk, public testing::TestWithParam<std::string> {};
class Wandering : public AtTheDesk, public testing::TestWithParam<std::uint32_t> {};
class Meetings : public AtTheDesk, public testing::Test {};
class Repeats : public AtTheDesk, public testing::Test {};

TEST_P(Simulation, PlayersGetOnByThemselves) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  const RunReport run = simulateRun(content, GetParam());
  EXPECT_THAT(run.mistakes, testing::IsEmpty());
  EXPECT_GE(run.boards.size(), 2u);
}

// All that a run shows but how long the machine took.
std::string storyOf(const engine::Content& content, const RunPlan& plan) {
  RunReport run = simulateRun(content, plan);
  EXPECT_FALSE(run.boards.empty());
  run.slowestFrame = 0;
  run.slowestMoment.clear();
  std::ostringstream text;
  run.write(text);
  return text.str();
}

// Whatever one game leaves to the next would be met by a seed that is tried again by itself.
TEST_F(Repeats, GoTheSameWayAfterOtherGames) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  const RunPlan run{.care = E_Care::Careful, .seed = 5, .minutes = 2};
  const RunPlan board{.hero = E_Hero::EH_Rogue, .seed = 6, .board = "board_ruins", .minutes = 2};
  const std::string runAlone = storyOf(content, run);
  storyOf(content, {.hero = E_Hero::EH_Dryad, .seed = 7, .minutes = 1.5});  // left in mid-play
  const std::string boardAfterRuns = storyOf(content, board);
  EXPECT_EQ(storyOf(content, run), runAlone);
  EXPECT_EQ(storyOf(content, board), boardAfterRuns);
}

// What happens in the second run of an evening, moment by moment. The unseeded random is held, for
// its draws also go to whatever sways and blinks.
std::vector<std::string> secondRun(const engine::Content& content, bool isRestartedBefore) {
  auto game = std::make_unique<GameForOneRun>(content, 5);
  game->openTitle();
  openHeroes(*game);
  setOutAs(E_Hero::EH_Dryad);
  AutoPlayer before(E_Care::Careless, 5, game->hands);
  for (int i = 0; i < 60 * 90; ++i) before.frame(), game->frame();
  const auto isPaused = [] { return Control::actionSets().back() == "PauseMenu"; };
  for (int tries = 0; tries < 30 && !isPaused(); ++tries) {  // somebody may talk, or offer a find
    for (int i = 0; i < 60; ++i) before.frame(), game->frame();
    game->hands.tap(engine::Key::Escape);
    for (int i = 0; i < 60; ++i) game->frame();
  }
  EXPECT_TRUE(isPaused());
  for (const auto skill : {engine::Key::Q, engine::Key::E}) game->hands.release(skill);
  ApplicationStateMachine::DEMO_triggerDemoRestart();
  for (int i = 0; i < 60 * 10; ++i) game->frame();
  if (isRestartedBefore) {
    const engine::StillFiles files = game->files;
    game.reset();
    game = std::make_unique<GameForOneRun>(content, 5);
    game->files = files;
    game->openTitle();
  }
  const engine::Services& services = engine::services();
  services.random.setSeed(1);
  Profile::singleton()->resetRunData();
  dynamic_cast<engine::StillClock&>(services.clock).local = engine::StillClock().local;
  openHeroes(*game);
  services.random.setSeed(1);
  setOutAs(E_Hero::EH_Warrior);
  game->hands.moveMouse({300, 300});
  AutoPlayer player(E_Care::Careless, 6, game->hands);
  std::vector<std::string> moments;
  for (std::uint32_t i = 0; i < 60 * 90; ++i) {
    services.random.setSeed(i);
    player.frame();
    game->frame();
    HeroBase* hero = ObjectMan::getHeroBase();
    if (!hero) continue;
    const engine::Vec3 place = hero->object().worldPosition();
    std::ostringstream moment;
    moment << "frame " << i << " on " << Profile::singleton()->lastBoardID() << ": " << place.x
           << ' ' << place.y << ", health " << hero->state().health() << ", mana "
           << hero->state().mana() << BuffMan::describeBuffsForTarget(ObjectMan::getHeroActor());
    for (const PegState* peg : ObjectMan::getPegs()) moment << ' ' << peg->health();
    moments.push_back(moment.str());
  }
  return moments;
}

TEST_F(Repeats, GoTheSameWayWhetherTheGameWasClosedOrNot) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  const std::vector<std::string> stayed = secondRun(content, false);
  const std::vector<std::string> restarted = secondRun(content, true);
  ASSERT_EQ(stayed.size(), restarted.size());
  for (std::size_t i = 0; i < stayed.size(); ++i) ASSERT_EQ(stayed[i], restarted[i]);
}

// A share of all pairs; --screens tries the rest.
TEST_F(Screens, OpenOverOneAnotherAndLetPlayGoOn) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  const std::vector<ScreenPair> pairs = screenPairs("");
  for (std::size_t i = 5; i < pairs.size(); i += 43) {
    EXPECT_EQ(tryScreens(content, pairs[i]), "");
  }
  EXPECT_EQ(tryScreens(content, {"Armor", "Map", 1, false}), "");  // before the offer is there
}

// Moments at which players were left behind a screen: the rules just after the landing, what the
// hero carries while the chest opens. --screens tries the rest.
TEST_F(Screens, LetTheEndOfABoardGoOn) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  EXPECT_EQ(tryScreenAtEnd(content, {"ModifiersMenu", 30}), "");
  EXPECT_EQ(tryScreenAtEnd(content, {"Gear", 12}), "");
}

// From a phone to the widest desk. The first language stands for those to come: an English with
// words a third longer, where the monsters' cards are small print in small windows.
TEST_P(Layouts, HaveRoomForEveryWord) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  std::vector<std::string> faults = tryLayouts(content, GetParam());
  std::erase_if(faults, [](const std::string& fault) {
    return GetParam().empty() && fault.find("/Card/") != fault.npos &&
           fault.find(" is tiny") != fault.npos;
  });
  EXPECT_THAT(faults, testing::IsEmpty());
}
INSTANTIATE_TEST_SUITE_P(, Layouts,
                         testing::Values("", "EN", "DE", "ES", "FR", "FR_CA", "IT", "NL", "BR_P",
                                         "RS", "TK", "JA", "KR", "CN_S", "CN_T"));

// A share of what --wander presses; the rest takes minutes.
TEST_P(Wandering, NeverLeadsWhereThereIsNoWayOn) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  EXPECT_THAT(wander(content, 2500, GetParam()), testing::IsEmpty());
}
INSTANTIATE_TEST_SUITE_P(, Wandering, testing::Values(1u, 9u));

// Each monster with the next one: `--meet` takes all of them, for longer.
TEST_F(Meetings, GoOnWithoutTrouble) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  const auto cast = castOf(content);
  for (std::size_t i = 0; i + 1 < cast.size(); i += 2) {
    const std::string board = addMeeting(content, {cast[i], cast[i + 1]});
    const RunReport run = simulateRun(content, {.board = board, .minutes = 0.4});
    EXPECT_THAT(run.mistakes, testing::IsEmpty()) << board;
    EXPECT_FALSE(run.boards.empty());
  }
}

INSTANTIATE_TEST_SUITE_P(
    , Simulation,
    testing::Values(RunPlan{.hero = E_Hero::EH_Warrior, .care = E_Care::Careless, .minutes = 4},
                    RunPlan{.hero = E_Hero::EH_Dryad, .care = E_Care::Careful, .minutes = 4}),
    [](const auto& info) { return engine::enumName(info.param.care); });

}  // namespace
