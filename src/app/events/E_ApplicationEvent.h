#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// What moves the application from state to state, each with what it carries.
ENGINE_ENUM(E_ApplicationEvent, int, EAE_INVALID = -1, EAE_GameRoundCompleted, EAE_LastPegDefeated,
            EAE_GameScorePresentationCompleted, EAE_GameScarabFlightStarted,
            EAE_GameScarabFlightCompleted,
            EAE_CharacterSelected,  // E_Hero
            EAE_CharacterPresentationCompleted, EAE_TransitionStarted, EAE_TransitionFinished,
            EAE_FinaleCompleted, EAE_ChestRetrieved,
            EAE_ChestLooted,  // nothing, or bool: a trinket was equipped
            EAE_DEPRECATED_TitleExited, EAE_ExitPresentationCompleted,
            EAE_ExitSelected,  // the chosen exit
            EAE_MapTransitionAnimsCompleted, EAE_TutorialOpened, EAE_TutorialNotFound,
            EAE_TutorialCompleted, EAE_Restart, EAE_DialogComplete, EAE_TownMenuLaunchTriggered,
            EAE_TownMenuLaunchComplete, EAE_ChallengeReceived, EAE_TrinketRecieved,
            EAE_TutorialCompletedDemoOver, EAE_ResolvingSpikeOrCushion,
            EAE_DoneResolvingSpikesOrCushion, EAE_ChallengeCompleteStarted,
            EAE_PresentationsComplete,
            EAE_DEMO_PlayerInfoConfirmed,  // PlayerInfoSnapshot
            EAE_DEMO_LeaderboardSeen, EAE_DEMO_PlayerInfoOptedOut, EAE_RunReviewComplete,
            EAE_DEPRECATED_BoardStartEventRequested, EAE_TitleContinueGame,
            EAE_TitleNewGame,  // E_RunType
            EAE_TitleExit, EAE_ExclusivePresentationStarted, EAE_HeroReadyForLaunch,
            EAE_ProfileDisplayNameConfirmed, EAE_LeftWallInPlace, EAE_RoundIntroCompleted,
            EAE_BackToTitleScreen, EAE_VictoryTriggered, EAE_EarlyExitPresentRequested,
            EAE_ReloadProfileSlot, EAE_ReloadForCloudSaveReconciliation,
            EAE_LoadCloudSaveOnCleanInstall, EAE_CloudHelperFinishedPendingLocalWrites,
            EAE_SplashScreenFinished, EAE_WheelOfWoesComplete, EAE_HeroHitZeroHealth,
            EAE_GPGAUTHENTICATIONCOMPELTE, EAE_COUNT)

}  // namespace N_game
