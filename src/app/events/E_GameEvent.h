#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// What the rooms of the game tell one another, each with what it carries. A record stands in the
// room that sends it: HeroEvents.h, PegEvents.h, DialogEvents.h. New events go to the end.
ENGINE_ENUM(E_GameEvent, int, EGE_INVALID = -1, EGE_UNUSED,
            EGE_HeroCreated,  // HeroCreatedData
            EGE_PegCreated,   // PegCreatedData
            EGE_RoundBeginning, EGE_PegHealthModified,
            EGE_PegDefeated,  // PegDefeatedData
            EGE_CoinSprayed,
            EGE_ScarabTriggered,            // ScarabTriggeredData
            EGE_ActorCollisionOnEnter,      // ActorCollisionOnEnterData
            EGE_ActorCollisionOnExit,       // ActorCollisionOnExitData
            EGE_HeroCollision,              // HeroCollisionData
            EGE_ActorCollisionPostOnEnter,  // ActorCollisionOnEnterData
            EGE_HeroReachedFloor,           // HeroReachedFloorData
            EGE_HeroReachedFinalePlatform,  // HeroReachedFinalePlatformData
            EGE_RoundEnding,
            EGE_SessionCompleted,   // SessionCompletedData
            EGE_PegTallyRequested,  // bool: the tally is suppressed
            EGE_PegTallyPublished,  // PegTallyPublishedData
            EGE_PegScored,          // PegScoredData
            EGE_PegRemoved,         // PegRemovedData
            EGE_ScoreModified,      // ScoreModifiedData
            EGE_HeroXpModified,     // HeroXpModifiedData
            EGE_FinaleStarted,      // FinaleStartedData
            EGE_ChallengePresentationCompleted, EGE_XpPresentationCompleted,
            EGE_LootChestPresentationRequested,
            EGE_AbilityDeactivated,  // AbilityDeactivatedData
            EGE_PhysicsObjectCollision,
            EGE_CharacterSelected,  // CharacterSelectedData
            EGE_TutorialRequested,  // TutorialRequestedData
            EGE_ChallengeTracked,   // ChallengeTrackedData
            EGE_HeroExited, EGE_HeroLoadedInLauncher, EGE_HeroLaunchStarted, EGE_GameInitialized,
            EGE_ExitsRequested, EGE_ExitsRevealed, EGE_HeroReachedExit,
            EGE_HeroLevelModified,  // HeroLevelModifiedData
            EGE_AbilityUseFailed,   // AbilityUseFailedData
            EGE_RoundBeginning_BuffEffectApplication,
            EGE_LootRecieved,    // LootRecievedData
            EGE_AbilitySlotted,  // AbilitySlottedData
            EGE_ItemSlotted,     // ItemSlottedData
            EGE_HeroStatModified, EGE_HeroEvaded, EGE_RoundEnding_HeroBuffEffectApplication,
            EGE_RoundEnding_MonsterBuffEffectApplication, EGE_RoundEnding_BuffApplicationCompleted,
            EGE_PegRegistrationRequested,
            EGE_RegisterPegPlaceholder,            // Ref: the placeholder
            EGE_RegisterPathPlaceholder,           // Ref: the placeholder
            EGE_PopulatePegsRequested,             // PopulatePegsRequestedData
            EGE_PegAnimationReplacementRequested,  // PegAnimationReplacementRequestedData
            EGE_ActorHealthModified,               // ActorHealthModifiedData
            EGE_ActorManaModified,                 // ActorManaModifiedData
            EGE_ActorStatModified,                 // ActorStatModifiedData
            EGE_ActorCollided,                     // ActorCollidedData
            EGE_DestroyActorRequested,             // DestroyActorRequestedData
            EGE_BoardStart,                        // BoardStartData
            EGE_DialogSequenceStartRequested,      // DialogSequenceStartRequestedData
            EGE_ReceiveChallengeRequested,         // ReceiveChallengeRequestedData
            EGE_ChallengeCompleted,                // ChallengeCompletedData
            EGE_ChallengeViewRequested, EGE_MapMenuCloseRequested,
            EGE_AbilityUsed,  // AbilityUsedData
            EGE_TrinketItemAccepted, EGE_DialogSequenceComplete,
            EGE_BuffApplied,  // BuffAppliedData
            EGE_BuffRemoved,  // BuffRemovedData
            EGE_TrinketChallengePresentationStarted, EGE_HeroLaunchCompleted,
            EGE_ActorDodged,                 // ActorDodgedData
            EGE_UpdateEnemyUIAttackDisplay,  // UpdateEnemyUIAttackDisplayData
            EGE_ActorCollisionPreOnEnter,    // ActorCollisionOnEnterData
            EGE_BuffFailed,                  // BuffFailedData
            EGE_ActorSpawned,                // ActorSpawnedData
            EGE_ActorRemoved,                // ActorRemovedData
            EGE_StartExitAttraction, EGE_ExitCushionHit,
            EGE_PegTallyComplete,                // PegTallyCompleteData
            EGE_DEMO_PlayerInfoSubmitted,        // PlayerInfoSnapshot
            EGE_DEMO_PlayerInfoDatabaseUpdated,  // PlayerInfoDatabaseUpdatedData
            EGE_AbilityButtonsSwapped,
            EGE_TutorialSequenceComplete,  // TutorialCompletedData
            EGE_DialogInterludeStarted, EGE_DemoRestart, EGE_DEMO_PlayerInfoSkipped,
            EGE_ChallengesDeserialized, EGE_MapLoadFromSave,
            EGE_PopulatePegsCompleted,                 // PopulatePegsCompletedData
            EGE_AbilityReady,                          // AbilityReadyData
            EGE_ActorHealthModificationPassedThrough,  // ActorHealthModifiedData
            EGE_ActorCollisionWithNonActorOnEnter,     // ActorCollisionWithNonActorOnEnterData
            EGE_CushionOpened, EGE_CushionClosed, EGE_RoundIntroBeginning,
            EGE_ActorPerformHit,        // ActorPerformHitData
            EGE_ActorPostPerformHit,    // ActorPerformHitData
            EGE_DialogSequenceStarted,  // DialogStartedData
            EGE_RoundIntroPresentationRequested, EGE_SkippingRoundIntroPresentation,
            EGE_BeginLoadingActiveBoard, EGE_FinishedLoadingActiveBoard,
            EGE_DialogEntryEvent,              // DialogEntryEventData
            EGE_CharacterSelectOptionChanged,  // CharacterSelectOptionChangedData
            EGE_BeginPerformHitPair, EGE_FinalizePerformHitPair, EGE_BeginPostPerformHitPair,
            EGE_FinalizePostPerformHitPair, EGE_VictoryTriggered, EGE_ExclusivePresentationStarted,
            EGE_ExclusivePresentationCompleted, EGE_RandomPotionLearned,
            EGE_BuffStacksRemoved,  // BuffStacksRemovedData
            EGE_FastForwardStarted, EGE_FastForwardEnded,
            EGE_PRE_RoundEnding_MonsterBuffEffectApplication,
            EGE_ActorCollisionPreEvadeTest,  // ActorCollisionOnEnterData
            EGE_LoadSaveGameIntoBoardComplete,
            EGE_ShockDamageDealt,  // ShockDamageDealtData
            EGE_PegInitialized,    // PegInitializedData
            EGE_FinalBossStage2Triggered, EGE_ProfileSlotChanged, EGE_ProjectileStuckInHero,
            EGE_StringTablesLoaded, EGE_StartLongLoad, EGE_FinishLongLoad,
            EGE_SaveReconciledFromCloud, EGE_VictoryStartOutroAnims, EGE_VictoryCompleteOutroAnims,
            EGE_PerfSettingUpdated, EGE_DEBUG_EquipmentUpdated, EGE_DEBUG_ChallengeExitRequested,
            EGE_FineAimActivated, EGE_FineAimDeactivated,
            EGE_BroadcastSpikeDamage,  // BroadcastSpikeDamageData
            EGE_RequestPerformPreCalcTrajectories, EGE_RequestEndPreCalcTrajectories,
            EGE_ImmuneActorBlockedDamage,  // ImmuneActorBlockedDamageData
            EGE_PortalDemonRemoved,        // PortalDemonRemovedData
            EGE_ProjectileHasCollided,     // ProjectileHasCollidedData
            EGE_ModelFreezeStateChanged,   // ModelFreezeStateChangedData
            EGE_RunDetailsUpdated,         // RunDetailsUpdatedData
            EGE_NormalGameSeedUpdated,     // NormalGameSeedUpdatedData
            EGE_FailedToLoadProfile, EGE_FailedToLoadRun, EGE_FailedToLoadBoard,
            EGE_PostBuffApplication, EGE_HeroStuckBoostTriggered, EGE_PreHeroReachedExit,
            EGE_HeroSnowballCleared,
            EGE_AbilityPortalRequested,     // std::string: the portal key
            EGE_ActorEnteredAbilityPortal,  // AbilityPortalData
            EGE_OverrideHitsToRemovePegs,   // int
            EGE_OverrideMovementControl,    // float
            EGE_TryTreeStrideActivate, EGE_TrySproutThornBlastThrows, EGE_TryEntangleStart,
            EGE_SproutSpawned,       // Ref: the board event context
            EGE_BloomConsumed,       // BloomConsumedData
            EGE_AbilityComplete,     // Ref: the ability
            EGE_LaunchedThornbirds,  // LaunchedThornbirdsData
            EGE_TryBloomAll,
            EGE_AbilityInterrupted,  // Ref: the ability's owner
            EGE_PotionImpPerchHit,   // PotionImpCollisionData
            EGE_FinalMonsterDefeated,
            EGE_OnEncoreMenuOptionChanged,  // EncoreMenuOptionChangedData
            EGE_EndlessVictoryTriggered, EGE_COUNT)

}  // namespace N_game
