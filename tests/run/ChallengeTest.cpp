#include "board/events/ActorEvents.h"
#include "board/events/ContactEvents.h"
#include "board/events/StageEvents.h"
#include "board/pegs/PegEvents.h"
#include "heroes/ActionBoard.h"
#include "heroes/abilities/AbilityEvents.h"
#include "run/challenges/ChallengeEvents.h"
#include "run/challenges/ChallengeMan.h"
#include "run/profile/ScoreEvents.h"
#include "run_generated.h"

using namespace N_game;

namespace {

// The ends of challenges, won or lost.
struct Outcomes : engine::Living {
  Outcomes() { _events.join<&Outcomes::note>(E_GameEvent::EGE_ChallengeCompleted, this); }
  void note(const ChallengeCompletedData& end) { seen.push_back(end.succeeded); }
  std::vector<bool> seen;

 private:
  N_application::Subscriptions _events;
};

class Challenges : public ActionBoard {
 protected:
  void SetUp() override {
    open(
        R"("Lid": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isMonster": true, "isDefeatRequiredToExit": true } },
      "Doll": { "like": "Lid", "PegDefinition": { "pegToSpawnOnRemoval": "Lid" } },
      "Jump": { "Ability": {} }, "Hide": { "Ability": {} },
      "Sticky": { "BuffDefinition": {} },

      "BigHand": { "DamageDealtChallenge": { "playerFacingDescription": "", "requiredDamageAmount": 8, "displayCountInUI": true, "inOneTurn": true } },
      "MindTheLid": { "DontHitPegTypeChallenge": { "playerFacingDescription": "", "requiredHitCount": 1, "requiredPegDefintion": "Lid", "mustCompleteNextBoard": true } },
      "Introductions": { "EnemiesDefeatEachOtherChallenge": { "playerFacingDescription": "", "requiredFriendlyFireKills": 1 } },
      "Buttons": { "HitPegTypeChallenge": { "playerFacingDescription": "", "requiredHitCount": 2, "requiredPegDefintions": ["Peg"], "requiredAbilityActive": "Jump", "inOneAbilityUse": true } },
      "Headliner": { "KillEnemiesByTypeChallenge": { "playerFacingDescription": "", "requiredEnemyCount": 1, "requiredEnemyPegDefintions": ["Lid"], "turnLimitPerBoard": 1 } },
      "OneBreath": { "KillEnemiesInAShotChallenge": { "playerFacingDescription": "", "requiredEnemyCount": 2, "xpReward": 5 } },
      "HandsOff": { "WinWithoutSkillsChallenge": { "playerFacingDescription": "", "mustCompleteNextBoard": true } },
      "Repertoire": { "UseEachHeroSkillChallenge": { "playerFacingDescription": "", "skillDefinitions": ["Jump", "Hide"] } },
      "WearItIn": { "UseSkillChallenge": { "playerFacingDescription": "", "requiredSkillUseCount": 2, "displayCountInUI": true } },
      "Brief": { "TurnLimitChallenge": { "playerFacingDescription": "", "maxTurnCount": 1, "mustCompleteNextBoard": true } },
      "Landing": { "ConsecutiveExitChallenge": { "playerFacingDescription": "", "requiredExits": 2 } },
      "Pocket": { "GetGoldChallenge": { "playerFacingDescription": "", "requiredGoldCount": 40 } },
      "Upright": { "HeroFinalHealthChallenge": { "playerFacingDescription": "", "requiredHealthPercentage": 80, "mustCompleteNextBoard": true } },
      "Hands": { "ApplyBuffChallenge": { "playerFacingDescription": "", "requiredBuffCount": 2, "requiredBuffDefintion": "Sticky", "targetType": "Any" } },
      "Volley": { "LaunchThornbirdsChallenge": { "playerFacingDescription": "", "requiredBirdCount": 4 } },
      "Garden": { "CollectBloomsChallenge": { "playerFacingDescription": "", "requiredBloomCount": 3 } },
      "Deed": { "UseSkillChallenge": { "playerFacingDescription": "", "requiredSkillUseCount": 1, "challengeAchievement": "SkillPerRoom" } })");
    man = &engine::SceneObject::make("Challenges").add<ChallengeMan>();
    lid = &makePeg("Lid");
    otherLid = &makePeg("Lid");
    peg = &makePeg("Peg");
  }

  const Challenge* named(const char* name) { return bed->content.find<Challenge>(name); }

  // What happens on a board
  template <class... Data>
  static void tell(E_GameEvent event, const Data&... data) {
    GameEventDispatcher::fireEvent(event, data...);
  }
  static void boardStarts() { tell(E_GameEvent::EGE_BoardStart, BoardStartData{}); }
  static void shotBegins() { tell(E_GameEvent::EGE_RoundBeginning); }
  static void isWon() { tell(E_GameEvent::EGE_SessionCompleted, SessionCompletedData{true}); }
  static void isLeft() { tell(E_GameEvent::EGE_PegTallyComplete, PegTallyCompleteData{true}); }
  void use(const char* ability, bool isAimedAgain = false) {
    tell(E_GameEvent::EGE_AbilityUsed,
         AbilityUsedData{heroActor, bed->content.find<Ability>(ability), isAimedAgain});
  }
  void touch(BoardActor* other) {
    tell(E_GameEvent::EGE_ActorCollisionOnEnter,
         ActorCollisionOnEnterData{.actor0 = other, .actor1 = heroActor});
  }
  static void hurt(BoardActor* target, float amount, BoardActor* by = nullptr) {
    target->modifyHealth({.amount = -amount, .instigator = by, .source = by, .target = target});
  }
  // As the board tells it when the frame is over.
  static void fell(BoardActor* monster, BoardActor* by = nullptr) {
    hurt(monster, 10, by);
    tell(E_GameEvent::EGE_PegDefeated, PegDefeatedData{.pegIndex = monster->peg()->index(),
                                                       .wasMonster = monster->peg()->isMonster(),
                                                       .wasDefeatRequiredToExit = true});
  }

  ChallengeMan* man = nullptr;
  BoardActor *lid = nullptr, *otherLid = nullptr, *peg = nullptr;
};

}  // namespace

TEST_F(Challenges, EachKindSeesWhatItIsAbout) {
  using Outcome = std::vector<bool>;
  const Outcome Open, Won{true}, Lost{false};
  struct Case {
    const char* challenge;
    Outcome outcome;
    std::function<void()> play;
  };
  const Case cases[] = {
      {"BigHand", Won, [&] { hurt(lid, 4.9f), hurt(otherLid, 4); }},
      {"BigHand", Open, [&] { hurt(lid, 4.9f), hurt(otherLid, 3.9f); }},  // 4 and 3
      {"BigHand", Open, [&] { hurt(lid, 5), shotBegins(), hurt(lid, 4); }},
      {"BigHand", Open, [&] { hurt(heroActor, 9), hurt(peg, 9); }},
      {"MindTheLid", Won, [&] { touch(lid), touch(peg), isWon(); }},
      {"MindTheLid", Lost, [&] { touch(lid), touch(lid); }},
      {"Introductions", Won, [&] { hurt(lid, 10, otherLid); }},
      {"Introductions", Open, [&] { hurt(lid, 10, heroActor), hurt(otherLid, 5, lid); }},
      {"Buttons", Won, [&] { use("Jump"), touch(peg), touch(peg); }},
      {"Buttons", Open, [&] { touch(peg), touch(peg), use("Hide"), touch(peg), touch(peg); }},
      {"Buttons", Open, [&] { use("Jump"), touch(peg), use("Jump"), touch(peg); }},
      {"Headliner", Won, [&] { shotBegins(), fell(lid); }},
      {"Headliner", Open, [&] { shotBegins(), shotBegins(), fell(lid); }},
      {"Headliner", Lost, [&] { shotBegins(), shotBegins(), fell(lid), isWon(); }},
      {"OneBreath", Won, [&] { fell(lid), fell(otherLid); }},
      {"OneBreath", Open, [&] { fell(lid), shotBegins(), fell(otherLid); }},
      {"HandsOff", Won, [&] { isWon(); }},
      {"HandsOff", Lost, [&] { use("Jump"), isWon(); }},
      {"WearItIn", Won, [&] { use("Jump"), use("Jump"); }},
      {"WearItIn", Open, [&] { use("Jump"), use("Jump", true); }},
      {"Repertoire", Won, [&] { use("Jump"), use("Jump"), use("Hide"); }},
      {"Repertoire", Open, [&] { use("Jump"), use("Jump"); }},
      {"Brief", Won, [&] { shotBegins(), fell(lid), fell(otherLid); }},
      {"Brief", Lost,
       [&] {
         shotBegins(), fell(lid);
         tell(E_GameEvent::EGE_RoundEnding_BuffApplicationCompleted);
       }},
      {"Landing", Won,
       [&] {
         for (int shot = 0; shot < 2; ++shot) shotBegins(), tell(E_GameEvent::EGE_HeroExited);
       }},
      {"Landing", Open,
       [&] {
         shotBegins(), tell(E_GameEvent::EGE_HeroExited), shotBegins();
         shotBegins(), tell(E_GameEvent::EGE_HeroExited);
       }},
      {"Pocket", Open,
       [&] {
         for (int gold : {30, -10, 15}) {
           tell(E_GameEvent::EGE_ScoreModified, ScoreModifiedData{gold, 0});
         }
       }},
      {"Upright", Won, [&] { hurt(heroActor, 20), isLeft(); }},
      {"Upright", Lost, [&] { hurt(heroActor, 21), isLeft(); }},
      {"Volley", Open,
       [&] {
         for (int birds : {2, 3}) {
           tell(E_GameEvent::EGE_LaunchedThornbirds, LaunchedThornbirdsData{birds});
         }
       }},
      {"Hands", Won,
       [&] {
         const auto* sticky = bed->content.find<BuffDefinition>("Sticky");
         for (BoardActor* one : {lid, heroActor}) {
           BuffMan::applyBuff(sticky, "", heroActor, heroActor, one, 0, 1);
         }
       }},
      {"Brief", Open,  // somebody is inside the last one
       [&] {
         BoardActor& doll = makePeg("Doll");
         shotBegins(), fell(lid), fell(otherLid), fell(&doll);
       }},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(std::string(c.challenge) + ", case " + std::to_string(&c - cases));
    for (BoardActor* one : {lid, otherLid, peg}) one->peg()->setHealth(10);
    heroActor->modifyHealth({.amount = 100, .target = heroActor});
    man->reset();
    man->trackChallenge(named(c.challenge));
    boardStarts();
    const Outcomes outcomes;
    c.play();
    EXPECT_EQ(outcomes.seen, c.outcome);
  }
}

TEST_F(Challenges, EndOnceAndLeaveWhenThatWasShown) {
  for (const char* name : {"OneBreath", "WearItIn", "HandsOff"}) {
    EXPECT_FALSE(man->hasMaxChallengeCount());
    man->trackChallenge(named(name));
  }
  EXPECT_TRUE(man->hasMaxChallengeCount());
  const Outcomes outcomes;
  boardStarts();
  isWon();
  man->completeChallenge(*named("HandsOff"), false);
  EXPECT_EQ(outcomes.seen, std::vector<bool>{true});
  bed->frames();
  EXPECT_EQ(man->getIndexOfChallenge(named("HandsOff")), 2);
  man->markChallengeReadyForCleanup(named("HandsOff"));
  bed->frames();
  EXPECT_EQ(man->getIndexOfChallenge(named("HandsOff")), -1);
}

TEST_F(Challenges, AreSavedWithWhatWasReached) {
  man->trackChallenge(named("WearItIn"));
  use("Jump");
  flatbuffers::FlatBufferBuilder builder;
  builder.Finish(builder.CreateVector(man->serializeRun(builder)));
  man->reset();
  use("Jump");  // nobody counts
  man->deserializeRun(
      flatbuffers::GetRoot<ChallengeMan::StoredChallenges>(builder.GetBufferPointer()));
  const ChallengeInstance& loaded = *man->challengeInstances().at(0);
  EXPECT_THAT(loaded.playerFacingText(), testing::HasSubstr("(1/2)"));
  use("Hide");
  EXPECT_TRUE(loaded.isCompleted());
}

// They belong to no run, and can be won again.
TEST_F(Challenges, AchievementsAreKeptApart) {
  man->trackChallenge(named("Deed"));
  const Outcomes outcomes;
  use("Jump");
  use("Jump");
  EXPECT_TRUE(man->challengeInstances().empty());
  EXPECT_TRUE(man->getAchievementChallenges().at(0)->isCompleted());
  EXPECT_TRUE(outcomes.seen.empty());
}
