/*
 * Plays a started board and checks how the gloves and the mouse answer hits on their pegs, the peg
 * tally and a saved perch index. The Perch fixture brings a Player to StatePlaying. Its helpers
 * then act through modifyHealth or GameEventDispatcher and run frames, so that the guests have
 * reacted before a test looks. Hero, pegs and profile are reached through static accessors of the
 * running game, so the Player has to exist first. The last test does without the fixture, because
 * it restarts the program and compares the profile before and after.
 */
#include "GameEventDiary.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroModel.h"
#include "monsters/hazards/PotionImpController.h"
#include "monsters/hazards/ScarabController.h"
#include "play/Player.h"
#include "run/profile/RelicDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;

namespace {

using State = PerchingController::E_State;

// A board with two pairs of gloves and a mouse. Their pegs are hit without a hero.
class Perch : public testing::Test {
 protected:
  Perch() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  static PegState& perchOf(const PerchingController& guest) {
    return *ObjectMan::getPeg(guest.targetPegIndex());
  }
  // The hero's actor is only named as instigator and source, nothing is launched. The amount is a
  // signed change of health, so the default costs the peg one point.
  void hit(PegState& peg, float amount = -1) {
    peg.boardActor()->modifyHealth({.reason = E_HealthModificationReason::Impact,
                                    .amount = amount,
                                    .instigator = ObjectMan::getHeroActor(),
                                    .source = ObjectMan::getHeroActor(),
                                    .target = peg.boardActor()});
    player.bed->frames();
  }
  void tally() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyRequested, false);
    player.bed->frames();
  }
  // Compares only the end of each text, so whatever stands before the number does not matter.
  bool isShown(const std::string& words) const {
    const auto texts = player.bed->engine->findAll<engine::TextRenderer>();
    return std::any_of(texts.begin(), texts.end(), [&](const engine::TextRenderer* text) {
      return text->text().ends_with(words);
    });
  }
  template <class Guest>
  std::vector<Guest*> all() const {
    return player.bed->engine->findAll<Guest>();
  }

  Player player{Player::OnBoard{
      .node = "PracticeVisitors", .world = 1, .runType = E_RunType::WeeklyChallenge}};
};

}  // namespace

TEST_F(Perch, EachHitOnTheApplauseIsWorthMore) {
  const auto gloves = all<ScarabController>();
  ASSERT_EQ(gloves.size(), 2u);
  EXPECT_NE(gloves[0]->targetPegIndex(), gloves[1]->targetPegIndex());

  GameEventDiary diary({E_GameEvent::EGE_ScarabTriggered});
  hit(perchOf(*gloves[0]));
  hit(perchOf(*gloves[0]));  // it claps already
  // Two hits on the same gloves make one trigger, hence 2. The other pair doubles that to 4, and
  // the diary ends with two events for three hits.
  EXPECT_TRUE(isShown("<s=1.2>2")) << "the first is not counted before its event has come";
  hit(perchOf(*gloves[1]));
  EXPECT_TRUE(isShown("<s=1.2>4"));
  EXPECT_EQ(diary.take().size(), 2u);
}

TEST_F(Perch, AfterTheTallyEverybodyFliesOn) {
  ScarabController& clapping = *all<ScarabController>()[0];
  ScarabController& quiet = *all<ScarabController>()[1];
  PotionImpController& mouse = *all<PotionImpController>()[0];
  // Kept before the tally, because targetPegIndex() names another peg once a guest has flown on.
  const int before[] = {clapping.targetPegIndex(), quiet.targetPegIndex(), mouse.targetPegIndex()};
  hit(perchOf(clapping));
  tally();
  // The pair that was hit is in the air right after the tally, while the one left alone is still
  // agitated. The 240 frames that follow give both time to settle.
  EXPECT_EQ(clapping.state(), State::ES_Flying);
  EXPECT_EQ(quiet.state(), State::ES_ManuallyAgitated) << "it gets ready first";
  player.bed->frames(240);
  int i = 0;
  for (const PerchingController* guest : all<PerchingController>()) {
    if (guest->state() == State::ES_Exiting) continue;  // the last free peg was taken
    EXPECT_EQ(guest->state(), State::ES_Landed) << i;
    EXPECT_NE(guest->targetPegIndex(), before[i++]);
  }
}

TEST_F(Perch, TheMouseDrinksAndPaysForIt) {
  PotionImpController& mouse = *all<PotionImpController>()[0];
  PegState& bottle = perchOf(mouse);
  const float full = bottle.health(), health = ObjectMan::getHeroState()->health();
  EXPECT_EQ(mouse.currentGoldValue(), 100) << "50, in the second act";
  // No frames run before the checks below, so the drink has to happen within fireEvent itself: the
  // bottle loses one point and the price goes from 100 to 200.
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyRequested, true);
  EXPECT_EQ(bottle.health(), full - 1);
  EXPECT_EQ(ObjectMan::getHeroState()->health(), health) << "what it drinks is not the hero's";
  EXPECT_EQ(mouse.currentGoldValue(), 200);
  ASSERT_TRUE(player.wait([&] { return mouse.state() == State::ES_Landed; }));

  // Fired directly, so no gloves need to be hit. Two triggers make a factor of 2 * 2, and the
  // mouse at 200 then pays 800.
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ScarabTriggered, ScarabTriggeredData{});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ScarabTriggered, ScarabTriggeredData{});
  const int gold = Profile::singleton()->loot();
  // The perch is asked for again instead of using bottle, since the mouse may have landed on
  // another peg after the tally.
  hit(perchOf(mouse), -3);
  EXPECT_EQ(Profile::singleton()->loot(), gold + 200 * 2 * 2) << "with the Applause's factor";
  EXPECT_EQ(mouse.state(), PotionImpController::ES_Dead);
  // A further tally must not bring a dead mouse back.
  tally();
  player.bed->frames(120);
  EXPECT_EQ(mouse.state(), PotionImpController::ES_Dead);
}

TEST_F(Perch, ASavedBoardFindsThemWhereTheySat) {
  ScarabController& gloves = *all<ScarabController>()[0];
  PotionImpController& mouse = *all<PotionImpController>()[0];
  const int free = ObjectMan::getRandomPegIndex(
      [](int, const PegState& peg) { return peg.isScarabPerch() && !peg.isCurrentScarabTarget(); });
  // With the target cleared, finding the free peg there afterwards can only come from the saved
  // index.
  gloves.setTargetPegIndex(-1);
  gloves.setSavedPerchIndex(free, 0);
  gloves.process(0);
  EXPECT_EQ(gloves.targetPegIndex(), free);
  EXPECT_EQ(Profile::singleton()->savedScarabPerchIndex(), free);

  // With perch index 999 the mouse ends up dead instead of landing, yet its price must stay above
  // zero. Some frames later it is far off to the side.
  mouse.setSavedPerchIndex(999, 0, 50);  // more drinks than there are prices
  EXPECT_EQ(mouse.state(), PotionImpController::ES_Dead);
  EXPECT_GT(mouse.currentGoldValue(), 0);
  player.bed->frames(30);
  EXPECT_GT(mouse.object().worldPosition().x, 500);
}

// Saved in the middle of a board, with what two relics bring to it.
TEST(Visitors, AreStillThereAfterTheProgramWasClosed) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  // Unlocks, relics and their rules are set on the first board, which is then won, so that the
  // next board, the one to be saved, begins with them in force.
  Profile::singleton()->unlockScarab();
  Profile::singleton()->unlockRandomPotions();
  for (const E_Relic relic : {E_Relic::Update1_03, E_Relic::Update1_04}) {
    Profile::singleton()->setRelicActive(relic, true);
    for (const RuleDefinition* rule : GameParams::getRelicDefinition(relic)->ruleDefinitions) {
      RuleMan::singleton()->addActiveRule(rule);
    }
  }
  player.defeatMonsters();
  ASSERT_TRUE(player.goesOnTo<StateMap>());
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.shootAtMonster();
  // This acts as well as asks: each poll calls readOn() before it looks whether the hero is back
  // in the ballista.
  const auto isReady = [&] {
    player.readOn();
    return player.isIn<StatePlaying>() && ObjectMan::getHeroModel()->isInBallista();
  };
  ASSERT_TRUE(player.wait(isReady));
  // Gathers the saved values in one tuple, so that a single comparison covers them. The profile is
  // fetched anew on each call and not held across the restart.
  const auto look = [&] {
    const Profile& profile = *Profile::singleton();
    return std::tuple(profile.savedScarabPerchIndex(), profile.savedPotionImpPerchIndexes(),
                      profile.savedPotionImpDrinkCounters());
  };
  const auto before = look();
  const float fuse = Profile::singleton()->superbombTimer();
  EXPECT_GE(std::get<0>(before), 0);
  EXPECT_THAT(std::get<2>(before), testing::Contains(1)) << "a sip, unless it was knocked off";
  EXPECT_LT(fuse, 150);

  player.restart();
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_EQ(look(), before);
  // The timer is read at another moment than before the restart, so it may differ by up to 3.
  EXPECT_NEAR(Profile::singleton()->superbombTimer(), fuse, 3);
  const auto gloves = player.bed->engine->findAll<ScarabController>();
  // Exactly one pair: restoring the board must not add a second to the one that was saved.
  ASSERT_EQ(gloves.size(), 1u);
  EXPECT_EQ(gloves[0]->state(), State::ES_Landed);
  EXPECT_EQ(gloves[0]->targetPegIndex(), std::get<0>(before));
}
