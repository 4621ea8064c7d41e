#include <set>

#include "GameEventDiary.h"
#include "app/events/OpenMenus.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegTally.h"
#include "board/population/PegPlaceholder.h"
#include "engine/sound/SoundClip.h"
#include "heroes/Damage.h"
#include "heroes/HeroEvents.h"
#include "play/Player.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeInstance.h"
#include "run/challenges/ChallengeMan.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

class Tally : public testing::Test {
 protected:
  Tally() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  static int gold() { return Profile::singleton()->loot(); }
  static void request(bool isSuppressed = false) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyRequested, isSuppressed);
  }
  static void defeat(int pegIndex, int value, bool isIgnored = false) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegDefeated,
                                   PegDefeatedData{.pegIndex = pegIndex,
                                                   .definitionId = "Peg",
                                                   .defeatLootValue = value,
                                                   .ignorePegTallyTracking = isIgnored});
  }
  static PegState* pegOf(const char* kind) {
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->definition()->name() == kind) return peg;
    }
    return nullptr;
  }
  static void setGoldMultiplier(float factor) {
    ObjectMan::getHeroState()->getStat(Stat::E_Type::GoldMultiplier)->setBaseValue(factor);
  }

  Player player{Player::OnBoard{"Meadow"}};
};

struct Published : engine::Living {
  Published() { events.join<&Published::onPublished>(E_GameEvent::EGE_PegTallyPublished, this); }
  void onPublished(const PegTallyPublishedData& tally) {
    for (const PegDefeatInfo& peg : tally.pegsDefeated) pegs.push_back(peg.pegIndex);
  }
  std::vector<int> pegs;
  N_application::Subscriptions events;
};

}  // namespace

TEST_F(Tally, APegThatWasHitPaysAndIsGoneForGood) {
  const engine::Ref<PegState> peg = pegOf("Peg");
  ASSERT_TRUE(peg);
  const float value = peg->defeatValue();
  ObjectMan::getHeroActor()->performHit(*peg->boardActor());
  player.bed->frames(2);
  EXPECT_FALSE(peg->isAlive());
  EXPECT_EQ(gold(), 0) << "until it is counted";
  request();
  EXPECT_TRUE(player.wait([&] { return !peg; }));
  EXPECT_EQ(gold(), value);
}

TEST_F(Tally, CountsEachDefeatOnceAndPaysByTheHerosLuck) {
  setGoldMultiplier(1.5f);
  Published published;
  defeat(900, 3);  // 4.5
  defeat(900, 3);
  defeat(901, 5);  // 7.5
  defeat(902, 7, true);
  request();
  EXPECT_THAT(published.pegs, ElementsAre(900, 901));
  EXPECT_TRUE(player.wait([] { return gold() == 4 + 8; })) << gold();
}

TEST_F(Tally, IsHeardAsARisingTuneAndApplaudedWhenItIsLong) {
  for (int i = 0; i < 9; ++i) defeat(900 + i, 1);
  request();
  std::set<std::string> notes;
  EXPECT_TRUE(player.wait([&] {
    for (const auto& [voice, playing] : player.bed->sound.playing) {
      if (playing.clip->name().starts_with("board/count-")) notes.insert(playing.clip->name());
    }
    const auto* applause = player.bed->content.find<engine::SoundClip>("board/applause");
    return std::ranges::any_of(player.bed->sound.playing,
                               [&](const auto& voice) { return voice.second.clip == applause; });
  }));
  EXPECT_EQ(notes.size(), 9u);
}

TEST_F(Tally, ThatIsSuppressedPaysNothing) {
  const PegState* peg = pegOf("Peg");
  const int index = peg->index();
  ObjectMan::getHeroActor()->performHit(*peg->boardActor());
  player.bed->frames(2);
  request(true);
  player.bed->frames(2);
  EXPECT_FALSE(ObjectMan::getPeg(index));
  EXPECT_EQ(gold(), 0);
}

TEST_F(Tally, LeavesAloneWhoWasInsideTheDefeated) {
  constexpr int index = 200;
  const PegState* peg = pegOf("Peg");
  PegState& doll =
      PegPlaceholder::createPegHelper(*player.bed->content.find<PegDefinition>("NestingDoll"),
                                      index, peg->object().parent(), {0, 60, 0}, "doll", {}, {});
  doll.boardActor()->modifyOwnHealth(E_HealthModificationReason::Impact, -doll.health());
  player.bed->frames(3);
  GameEventDiary diary({E_GameEvent::EGE_PegScored});
  request();
  player.bed->frames(120);
  EXPECT_EQ(diary.take().size(), 1u);
  EXPECT_EQ(ObjectMan::getPeg(index)->definition()->name(), "NestingDollMiddle");
}

TEST_F(Tally, WaitsBehindAMenu) {
  GameEventDiary diary({E_GameEvent::EGE_PegScored});
  OpenMenus::Entry pause;
  pause.open(Menu::Pause);
  for (int index : {900, 901}) defeat(index, 1);
  request();
  player.bed->frames(120);
  EXPECT_EQ(diary.take().size(), 1u);
  pause.close();
  player.bed->frames(60);
  EXPECT_EQ(diary.take().size(), 1u);
}

TEST_F(Tally, IsPaidAtOnceWhenTheLastBossFalls) {
  defeat(900, 3);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_VictoryStartOutroAnims);
  EXPECT_EQ(gold(), 3);
  defeat(901, 3);
  Published published;
  request();
  EXPECT_THAT(published.pegs, ElementsAre());
}

TEST_F(Tally, JarsHealFillAndPay) {
  BoardActor* hero = ObjectMan::getHeroActor();
  hero->modifyOwnHealth(E_HealthModificationReason::Impact, -50);
  hero->modifyMana({.amount = -20, .target = hero});
  const float health = hero->health(), mana = hero->mana();
  for (const char* kind : {"HeartJar", "ManaJar"}) {
    PegState* jar = pegOf(kind);
    if (!jar) continue;
    hero->performHit(*jar->boardActor());
    const float healed = hero->health(), filled = hero->mana();
    hero->performHit(*jar->boardActor());  // there is nothing left in it
    EXPECT_EQ(hero->health(), healed);
    EXPECT_EQ(hero->mana(), filled);
  }
  EXPECT_GT(hero->health(), health);
  EXPECT_EQ(hero->mana(), mana + 10);
}

TEST_F(Tally, ALevelIsShownWhilePlayStandsStill) {
  GameEventDiary diary({E_GameEvent::EGE_ExclusivePresentationStarted,
                        E_GameEvent::EGE_ExclusivePresentationCompleted});
  const float usualSpeed = SimulationTime::getSimulationSpeed();
  HeroState& hero = *ObjectMan::getHeroState();
  const auto levelUp = [&] {
    hero.modifyXp(hero.requiredXpForNextLevel() - hero.xpTowardNextLevel(), E_Source::ES_Peg, 0);
  };
  levelUp();
  player.bed->frames(5);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  EXPECT_THAT(diary.take(), ElementsAre("ExclusivePresentationStarted"));
  ASSERT_TRUE(player.wait([&] { return diary.take().size() == 1; })) << "play goes on";
  levelUp();  // while the camera is still on its way back
  ASSERT_TRUE(player.wait([&] { return diary.take().size() == 1; })) << "nobody forgets this one";
  ASSERT_TRUE(player.wait([&] { return diary.take().size() == 1; }));
  EXPECT_TRUE(player.wait([&] { return SimulationTime::getSimulationSpeed() == usualSpeed; }));
}

// The finale waits for the end of it.
TEST_F(Tally, AChallengesEndIsShownAndItsRewardGiven) {
  struct Test : Challenge {
    void registerEvents(ChallengeInstance&) const override {}
  } challenge;
  GameEventDiary diary({E_GameEvent::EGE_ExclusivePresentationCompleted});
  ChallengeMan& challenges = *ChallengeMan::singleton();
  challenges.trackChallenge(&challenge);
  challenges.completeChallenge(challenge, true);
  ASSERT_TRUE(player.wait([&] { return !diary.take().empty(); }));
  EXPECT_EQ(challenges.getIndexOfChallenge(&challenge), -1) << "there is room for another one";
  EXPECT_EQ(challenges.challengeInstances().size(), 0);
}
