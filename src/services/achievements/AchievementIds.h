#pragma once

#include <array>
#include <string_view>

namespace N_game {

// All achievements, as the platforms number them.
inline constexpr std::array<std::string_view, 80> achievementIds{
    "ach_CompleteTutorial_arcadeFTUX", "ach_StartWarrior", "ach_StartRogue", "ach_StartWizard",
    "ach_CompleteQuest", "ach_AboveScreen", "ach_RedTrinket", "ach_BlueTrinket", "ach_GoldTrinket",
    "ach_TreasureRoomVisit", "ach_EliteOrganizedLich", "ach_EliteOgreGrandma",
    "ach_EliteTeenageSkeleton", "ach_EliteDarkElfChef", "ach_EliteGelCubeTrainer",
    "ach_EliteSpiderBallerina", "ach_EliteSweetboyOrc", "ach_EliteRatKing", "ach_EliteGoblinPoet",
    "ach_EquipLegendary", "ach_ShamanHealSteal", "ach_BossAlchemist", "ach_ProjectileParty",
    "ach_SkillPerRoom", "ach_MillionGold", "ach_IDUnstablePotions", "ach_LichResurrections",
    "ach_IllusionistChallenge", "ach_PoisonStacks", "ach_BossCycloptopus", "ach_ChaosRoom",
    "ach_Petrified", "ach_KillerJokeChallenge", "ach_BubbleFrog", "ach_NoDamageRoomClear",
    "ach_EnemiesDefeatThemselves", "ach_ClearGelly", "ach_RunesKillSkulls",
    "ach_SummonerPortalOpen", "ach_AllClassSkillsUsed", "ach_BossWormWarrior", "ach_BossWormRogue",
    "ach_BossWormWizard", "ach_CollectAllRelics", "ach_MasterAllRelics", "ach_PuzzleUnlock",
    "ach_BeatWeeklyRun", "ach_DefeatMimics", "ach_WinWithTenRelics", "ach_HighMaxMana",
    "ach_HighAttack", "ach_HighHealth", "ach_HighLevel", "ach_CollectAll_1_1_Relics",
    "ach_MasterAll_1_1_Relics", "ach_EliteDarkElfRainbow", "ach_EliteIceGiant",
    "ach_EliteGiftGiver", "ach_StartDruid", "ach_BossWormDruid", "ach_SuperHighScore",
    "ach_WinWithFewShots", "ach_BarkskinStacks", "ach_ThornStacks", "ach_EncoreRose_1",
    "ach_EncoreRose_5", "ach_EncoreRose_10", "ach_EncoreRose_15", "ach_Encore5_AnyHero",
    "ach_CollectAll_2_0_Relics", "ach_MasterAll_2_0_Relics", "ach_GoldFromPotionImp",
    "ach_20xScarab", "ach_SuperDuperHighScore", "ach_BossMadVirologist", "ach_BossMadDoctor",
    "ach_Boss2Cycloptopus", "ach_Boss3Cycloptopus", "ach_BossRoboWorm", "ach_BossInfectedWorm"};

}  // namespace N_game
