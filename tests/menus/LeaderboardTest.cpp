#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/start/StateTitle.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "menus/leaderboards/UILeaderboard.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"
#include "services/ScriptedLeaderboards.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Score = GamesLeaderboards::Score;

UILeaderboard& board(Player& player) {
  return *player.bed->engine->findAll<UILeaderboard>().front();
}

bool isOpen(Player& player) {
  const auto boards = player.bed->engine->findAll<UILeaderboard>();
  return !boards.empty() && boards.front()->object().get<UIAnimatedPanel>()->isRevealed();
}

// "rank name value"
std::vector<std::string> rows(Player& player) {
  std::vector<std::string> texts;
  for (const auto* row : board(player).object().getAllInChildren<UILeaderboardEntry>(true)) {
    if (!row->object().isActive()) continue;
    const std::uint32_t rank = row->leaderboardEntry().Rank;
    texts.push_back((rank ? std::to_string(rank) + " " : "") + row->getHandle() + " " +
                    row->getScore());
  }
  return texts;
}

const engine::TextRenderer& text(Player& player, const std::string& path) {
  return *board(player).object().findPath(path)->get<engine::TextRenderer>();
}

}  // namespace

TEST(TitleLeaderboard, ShowsThePlayersOwnRunsAndWhatTheyWerePlayedWith) {
  Player player;
  ASSERT_TRUE(player.reaches<StateTitle>());
  PlayerInfoSnapshot lost{{.handle = "<c=red>", .email = "a", .score = 4000, .relicMask = 1}};
  PlayerInfoSnapshot won{{.handle = "Zauberer",  // played in German
                          .email = "Zauberer@duskbanner.invalid",
                          .score = 70,
                          .heroType = E_Hero::EH_Wizard,
                          .isVictory = true,
                          .duration = 90'061'000,
                          .shotCount = 66,
                          .encoreRank = 3}};
  for (const PlayerInfoSnapshot& run : {won, lost}) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEMO_PlayerInfoSubmitted, run);
  }
  ASSERT_TRUE(player.choose("Records"));
  player.bed->frames(60);
  EXPECT_THAT(rows(player), ElementsAre("1 <c=red> 4,000", "2 Wizard 70"));
  EXPECT_GT(text(player, "Details/Name").measure().x, 0) << "a name is no markup";
  EXPECT_FALSE(text(player, "Details/Relics").text().empty());

  player.tap(engine::Key::Up);  // round to the last
  player.bed->frames(10);
  EXPECT_EQ(text(player, "Details/Name").text(), "Wizard");
  EXPECT_EQ(text(player, "Details/Rank").text(), "Wheel of Woes");
  player.tap(engine::Key::E);
  EXPECT_THAT(rows(player), ElementsAre("1 Wizard 01:01:01"));
  player.tap(engine::Key::E);
  EXPECT_THAT(rows(player), ElementsAre("1 Wizard 66"));

  player.tap(engine::Key::Escape);
  player.bed->frames(90);
  EXPECT_TRUE(player.choose("Records")) << "the title's menu is back";
}

namespace {

// A lost run, on its way to the review.
class ReviewLeaderboard : public testing::Test {
 protected:
  void endRun() {
    ASSERT_TRUE(player.reaches<StatePlaying>());
    Profile::singleton()->modifyLoot(500);
    auto& application = *ApplicationStateMachine::singleton();
    const_cast<N_application::StateMachine&>(application.states())
        .goToState<StateDemoEndFlow>(false);
    ASSERT_TRUE(player.reaches<StateRunReview>());
  }

  Player player{Player::OnBoard{"Meadow"}};
};

}  // namespace

TEST_F(ReviewLeaderboard, PutsThisRunOnTop) {
  endRun();
  ASSERT_TRUE(player.goesOnTo([&] { return isOpen(player); }));
  EXPECT_THAT(rows(player), ElementsAre("Warrior 500", "1 Warrior 500"));
  player.tap(engine::Key::E);
  EXPECT_THAT(rows(player), ElementsAre("Warrior ----")) << "a lost run has no time";
}

TEST_F(ReviewLeaderboard, SaysHowFarThisRunCameAndWhoEndedIt) {
  Profile::singleton()->setRunDialogFilter({"FELLEDBY", "Drum"});
  endRun();
  ASSERT_TRUE(player.goesOnTo([&] { return isOpen(player); }));
  EXPECT_EQ(text(player, "Row0/Now/End/Place").text(), "Act 1 · 1");
  EXPECT_EQ(text(player, "Row0/Now/End/How").text(), "Felled by: Drum");
}

// At 0 the hero flies on: the spikes below have no part in its fall, whatever they still cost.
TEST_F(ReviewLeaderboard, BlamesWhoTookTheLastHealth) {
  ASSERT_TRUE(player.reaches<StatePlaying>());
  BoardActor& hero = *ObjectMan::getHeroActor();
  const auto felledBy = [](const std::string& name) {
    return Profile::singleton()->hasDialogFilter({"FELLEDBY", name});
  };
  const PegState* monster = nullptr;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->isMonster()) monster = peg;
  }
  ASSERT_TRUE(monster);
  const auto hit = [&](E_DamageType type) {
    hero.modifyOwnHealth(E_HealthModificationReason::Cushion, hero.maxHealth());
    hero.modifyHealth({.reason = E_HealthModificationReason::Impact,
                       .amount = -hero.health(),
                       .type = type,
                       .instigator = monster->boardActor(),
                       .source = monster->boardActor(),
                       .target = &hero});
    hero.modifyOwnHealth(E_HealthModificationReason::Spikes, -5);
  };
  hit(E_DamageType::Physical);
  EXPECT_TRUE(felledBy(monster->definition()->name()));
  hit(E_DamageType::Poison);
  EXPECT_TRUE(felledBy("Queasy"));
  hero.modifyOwnHealth(E_HealthModificationReason::Cushion, 5);
  BuffMan::applyBuff(GameParams::getBuffDefinition("Frayed"), "Frayed", &hero, &hero, &hero, 0, 20);
  hero.performHit(*monster->boardActor());
  EXPECT_TRUE(felledBy("Frayed"));
  hero.modifyOwnHealth(E_HealthModificationReason::Cushion, 5);
  hero.modifyOwnHealth(E_HealthModificationReason::Spikes, -5);
  EXPECT_TRUE(felledBy("Spikes"));
}

// The service counts a run only after a while. Until then its old rows would leave the run out.
TEST_F(ReviewLeaderboard, WaitsUntilTheServiceKnowsThisRun) {
  ScriptedLeaderboards service;
  endRun();
  const auto answer = [&](std::vector<Score> scores) {
    std::vector<GamesLeaderboards::User> users;
    for (const Score& score : scores) users.push_back({score.userId, score.userId});
    service.loads.back().answer({true, "normal_score", scores});
    service.userLoads.back()(users);
  };
  ASSERT_TRUE(player.goesOnTo([&] { return isOpen(player); }));
  answer({{"ann", 1, 900, ""}, {"me", 2, 300, ""}, {"bo", 3, 200, ""}});
  EXPECT_THAT(rows(player), IsEmpty());
  for (const int seconds : {1, 2, 4}) {
    const std::size_t before = service.loads.size();
    player.bed->frames(seconds * 60 - 6);
    EXPECT_EQ(service.loads.size(), before) << seconds;
    player.bed->frames(12);
    ASSERT_EQ(service.loads.size(), before + 1) << seconds;
    answer({{"ann", 1, 900, ""}, {"bo", 2, 200, ""}});
  }
  player.bed->frames(9 * 60);
  answer({{"ann", 1, 900, ""}, {"me", 2, 500, ""}, {"bo", 3, 200, ""}});
  EXPECT_THAT(rows(player), ElementsAre("Stranger 500", "1 ann 900", "2 me 500", "3 bo 200"));
  // The run arrives, or the next test would go on with it.
  for (std::size_t i = 0; i < service.reports.size(); ++i) {
    const auto arrived = service.reports[i].answer;
    arrived(true);
  }
}
