#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "board/Game.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/pegs/PegEvents.h"
#include "heroes/actions/Action.h"
#include "play/BossBoard.h"
#include "presentation/shows/GamePresentationCoordinator.h"
#include "presentation/shows/PurpleWormRoundIntroPresentation.h"
#include "run/map/NodeDefinition.h"

using namespace N_game;

namespace {

using State = PurpleWormRoundIntroPresentation::E_State;

// The evening's last fight, as it is played.
struct OldCurtain : testing::Test {
  OldCurtain() : player(Player::OnBoard{"BehindTheCurtain"}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
  }

  static std::vector<PegState*> all(std::string_view kind) {
    std::vector<PegState*> found;
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->definitionId() == kind) found.push_back(peg);
    }
    return found;
  }
  static void fell(PegState& peg) {
    peg.takeDamage({.amount = -peg.health(), .target = peg.boardActor()});
  }
  // A shot that meets nothing, and all that follows it.
  bool playRound() {
    player.bed->engine->findAll<Game>().front()->fireBall({-52, 20, 0}, {0, -10, 0});
    player.bed->frames(30);
    return player.wait([this] { return !player.isIn<StatePlaying>(); }) &&
           player.reaches<StatePlaying>();
  }

  Player player;
};

struct SavedCurtain : BossBoard {
  SavedCurtain() : BossBoard("board_boss_curtain", "BehindTheCurtain") {}
  PurpleWormRoundIntroPresentation& show() {
    return *player.bed->engine->findAll<PurpleWormRoundIntroPresentation>().front();
  }
};

}  // namespace

TEST_F(OldCurtain, TearsWhenItsLastSpitterIsGoneAndFeelsWhatItsTasselsCost) {
  PegState& knot = *all("CurtainKnot").at(0);
  const float whole = knot.maxHealth();
  ObjectMan::getHeroActor()->performHit(*knot.boardActor());
  EXPECT_EQ(knot.health(), whole);
  for (int i = 0; i < 2; ++i) fell(*all("CurtainTassel")[i]);
  for (int i = 0; i < 3; ++i) fell(*all("CurtainSpitter")[i]);
  ASSERT_TRUE(playRound());
  EXPECT_EQ(all("CurtainKnot").at(0)->health(), whole - 2 * 7 - 3 * 9);

  fell(*all("CurtainSpitter").at(0));
  ASSERT_TRUE(playRound());
  EXPECT_TRUE(all("CurtainKnot").empty());
  const PegState& torn = *all("CurtainTorn").at(0);
  EXPECT_NEAR(torn.health(), torn.maxHealth() - 2 * 7 - 4 * 9, 1);
  EXPECT_TRUE(all("CurtainCocoon").empty());
  ASSERT_EQ(all("HemMoth").size(), 2u);
  ASSERT_EQ(all("HemMothOuter").size(), 2u);
  const engine::Vec3 before = all("HemMoth")[0]->object().worldPosition();
  player.bed->frames(30);
  EXPECT_GT(glm::distance(all("HemMoth")[0]->object().worldPosition(), before), 1)
      << "they ride the hem";

  fell(*all("CurtainTorn")[0]);
  EXPECT_TRUE(player.reaches<StateDemoEndFlow>()) << "and the run is won";
}

TEST_F(OldCurtain, TearsAlsoWhenASpitterWasTakenAway) {
  for (PegState* spitter : all("CurtainSpitter")) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DestroyActorRequested,
                                   DestroyActorRequestedData{.actor = spitter->boardActor()});
  }
  ASSERT_TRUE(playRound());
  EXPECT_EQ(all("CurtainTorn").size(), 1u);
}

TEST_F(SavedCurtain, IsInTheSameStageAndStillKnowsHowManyTasselsItHad) {
  show().init({});
  BoardActor& lost = *all("CurtainTassel").at(0);
  GameEventDispatcher::fireEvent(Event::EGE_PegRemoved,
                                 PegRemovedData{.pegIndex = lost.peg()->index()});
  player.bed->frames(2);
  saveAndLoad();
  EXPECT_EQ(show().currentState(), State::StageOne);
  show().init({});
  EXPECT_EQ(the("CurtainKnot").findContextEntry("STARTBASICPOLYPCOUNT")->getIntValue(), 8);

  BoardEventContext context;
  player.bed->content.find<Action>("CurtainTears")->trigger(context);
  player.bed->frames(5);
  saveAndLoad();
  EXPECT_EQ(show().currentState(), State::StageTwo);
  EXPECT_EQ(all("CurtainTorn").size(), 1u);
}

TEST_F(SavedCurtain, ItsMothsRideOn) {
  engine::SceneObject::make("Shows").add<GamePresentationCoordinator>();
  fire(Event::EGE_RoundIntroPresentationRequested);
  player.bed->frames(200);
  ASSERT_EQ(show().currentState(), State::StageOne);
  for (BoardActor* spitter : all("CurtainSpitter")) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DestroyActorRequested,
                                   DestroyActorRequestedData{.actor = spitter});
  }
  player.bed->frames(5);
  fire(Event::EGE_RoundIntroPresentationRequested);
  player.bed->frames(300);
  ASSERT_EQ(show().currentState(), State::StageTwo);
  saveAndLoad();
  for (const char* kind : {"HemMoth", "HemMothOuter"}) {
    ASSERT_EQ(all(kind).size(), 2u);
    const engine::Vec3 before = all(kind)[0]->object().worldPosition();
    player.bed->frames(30);
    const engine::Vec3 after = all(kind)[0]->object().worldPosition();
    EXPECT_GT(std::abs(after.x - before.x), 1);
    EXPECT_NEAR(after.y, before.y, 0.1f);
  }
}
