#include "GameEventDiary.h"
#include "app/events/E_GameEvent.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/events/ContactEvents.h"
#include "board/floor/CushionController.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroEvents.h"
#include "play/Player.h"
#include "run/definitions/SimParams.h"
#include "run/dialogs/DialogEvents.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;

namespace {

class Cushion : public testing::Test {
 protected:
  Cushion() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  static CushionController& cushion() { return *ObjectMan::getCushion()->get<CushionController>(); }

  Player player{Player::OnBoard{"Meadow"}};
};

}  // namespace

TEST_F(Cushion, GoesToAndFroHoweverLongAFrameTakes) {
  const float start = SimParams::exitStartPosition().x, end = SimParams::exitEndPosition().x;
  const float wayAndBack =
      2 * SimParams::exitTraversalTime() / SimulationTime::getSimulationSpeed();
  const float x = cushion().object().worldPosition().x;
  for (const float rounds : {1.0f, 3.0f}) {
    player.bed->clock.step = rounds * wayAndBack;
    player.bed->frames();
    EXPECT_NEAR(cushion().object().worldPosition().x, x, 0.1f);
  }
  player.bed->clock.step = wayAndBack / 2;
  player.bed->frames();
  EXPECT_NEAR(cushion().object().worldPosition().x, start + end - x, 0.1f) << "the mirrored place";
}

TEST_F(Cushion, OpensOnceARoundWhenTheHeroHitsSomething) {
  BoardActor& hero = *ObjectMan::getHeroActor();
  BoardActor& peg = *ObjectMan::getPeg(0)->boardActor();
  const auto hit = [](BoardActor& source, BoardActor& target) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorPerformHit,
                                   ActorPerformHitData{.source = &source, .target = &target});
  };
  const auto change = [&](BoardActor* instigator, float delta) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorHealthModified,
        ActorHealthModifiedData{.target = &peg, .instigator = instigator, .delta = delta});
  };
  hit(peg, hero);
  change(&hero, 5);
  change(nullptr, -5);
  EXPECT_FALSE(cushion().isCushionOpen());

  GameEventDiary diary;
  change(&hero, -5);
  hit(hero, peg);
  EXPECT_TRUE(cushion().isCushionOpen());
  const std::vector<std::string> events = diary.take();
  EXPECT_EQ(std::count(events.begin(), events.end(), "CushionOpened"), 1);

  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyRequested, false);
  EXPECT_FALSE(cushion().isCushionOpen());
}

// It may slide under whoever fell into the spikes.
TEST_F(Cushion, SleepsWhileTheSpikesHaveTheHero) {
  const auto& animator = *cushion().object().get<engine::Animator>();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorPerformHit,
                                 ActorPerformHitData{.source = ObjectMan::getHeroActor(),
                                                     .target = ObjectMan::getPeg(0)->boardActor()});
  for (const bool isCaught : {true, false}) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedFloor,
                                   HeroReachedFloorData{.hitCushion = isCaught});
    player.bed->frames(2);
    EXPECT_EQ(animator.state() == "sleeps", !isCaught);
  }
  EXPECT_TRUE(cushion().isCushionOpen()) << "until the tally";
}

TEST_F(Cushion, StaysBelowWhereARuleForbidsIt) {
  EXPECT_TRUE(cushion().isCushionActive());
  RuleDefinition rule;
  rule.noCushion = true;
  RuleMan::singleton()->addActiveRule(&rule);
  cushion().setEnabled(false);
  cushion().setEnabled(true);
  EXPECT_FALSE(cushion().isCushionActive());
  RuleMan::singleton()->resetActiveRules();
}

// A saved run, or one that begins on a board, hears the lesson with the cushion long there.
TEST_F(Cushion, StaysWhereItIsWhenItsLessonComes) {
  const float y = cushion().object().worldPosition().y;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogEntryEvent,
                                 DialogEntryEventData{"SpawnPracticeBoard"});
  player.bed->frames(2);
  EXPECT_EQ(cushion().object().worldPosition().y, y);
}
