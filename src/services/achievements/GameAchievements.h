#pragma once

#include "heroes/E_Hero.h"

namespace N_game {

// What the game says of the player's deeds, as achievement events.
class GameAchievements {
 public:
  ENGINE_MEMBER_ENUM(E_NodeCompleteAchievement, int, None, OrganizedLich, OgreGrandma,
                     TeenageSkeleton, DarkElfChef, GelCubeTrainer, SpiderBallerina, SweetboyOrc,
                     RatKing, GoblinPoet, Alchemist, Cycloptopus, PurpleWorm, Chaos, IceGiant,
                     DarkElfRainbow, GiftGiver, MadVirologist, MadDoctor, Cycloptopus2,
                     Cycloptopus3, Roboworm, InfectedWorm)
  ENGINE_MEMBER_ENUM(E_ChallengeAchievement, int, None, SkillPerRoom, LichResurrections,
                     PoisonStacks, KillerJokeChallenge, NoDamageRoomClear, EnemiesDefeatThemselves,
                     AllClassSkillsUsed, ProjectileParty, DefeatMimics, BarkskinStacks, ThornStacks)
  ENGINE_MEMBER_ENUM(E_ActionAchievement, int, InterceptOrcShamanMagic, GetPetrified,
                     IllusionistKill, ClearGelly, RunesKillSkulls, Bubbles, PortalOpen)

  static void onStartRun(E_Hero heroType);
  static void onTutorialComplete();
  static void onHitMillionGold();
  static void onHitThreeMillionGold();
  static void onHitFiveMillionGold();
  static void onAchievedImpGoldThreshold();  // from one imp
  static void onAchieved20xScarab();
  static void onIDAllUnstablePotions();
  static void onAllRelicsUnlocked();
  static void onAllRelicsMastered();
  static void onAllUpdate1RelicsUnlocked();
  static void onAllUpdate1RelicsMastered();
  static void onAllEncoreUpdateRelicsUnlocked();
  static void onAllEncoreUpdateRelicsMastered();
  static void onEncore5CompleteWithAnyHero();
  static void onEncoreCompleteCheckRoses(int roseCount);
  static void onAboveScreenTimerReached();
  static void onPuzzleCompleted();
  static void onTreasureRoomStart();
  static void onWeeklyRunCompleted();
  static void onWinWithTenRelicsOnCompleted();
  static void onWinWithFewShots();
  static void onHighAttackCompleted();
  static void onHighLevelCompleted();
  static void onHighMaxHealthCompleted();
  static void onHighMaxManaCompleted();
  static void onChallengeComplete();  // any that was given in a run
  static void onChallengeCompleted(E_ChallengeAchievement achievement);
  static void onChallengeProgress(E_ChallengeAchievement achievement, int reached, int goal);
  static void onLegendaryEquipped();
  static void onRunReviewTrinketGranted(int trinketQuality);       // 0: none
  static void onActionPerformed(E_ActionAchievement achievement);  // on the board
  static void onSummonerPortalOpen();
  static void onNodeComplete(E_NodeCompleteAchievement achievement, E_Hero heroType);
};

}  // namespace N_game
