#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// What screens and panels tell one another and the states, each with what it carries. Numbers are
// fixed: new events go to the end.
ENGINE_ENUM(E_UIEvent, int, INVALID = -1, LeftWallEnterRequested = 1000, RightWallEnterRequested,
            LeftWallBannerDropRequested, CharacterSelectMenuEnterRequested,
            CharacterSelectMenuExitRequested, ScoreCardEnterRequested, WallsExitRequested,
            LootPopupRequestedSkill, LootPopupRevealed, TitleButtonRequested,
            LootPopupRequestedItem, MapUIRequested, LootPopupSkillSlotChoiceToggle,
            LootPopupSkillSlotChosen, TownMenuEnterRequested, TownMenuExitRequested,
            MapResetRequested,
            PauseMenuOpened,  // bool: the simulation pauses
            PauseMenuClosed, MapMenuOpened, MapMenuClosed, GameScreenButtonHightlighted,
            GameScreenButtonNotHightlighted, EnemyAbilityLearned, DEMO_PlayerInfoPanelRequested,
            DEMO_LeaderboardRequested,
            RunReviewStartRequested,  // RunReviewStartedData
            RunReviewCurtainsOpen, RunReviewCurtainsClosed, StartRunMapUIRequested,
            RunReviewReportCardRequested, SettingsMenuOpen, SettingsMenuClosed, TitleScreenFinished,
            MapNewWorldRequested, EquipmentMenuOpened, EquipmentMenuClosed, TitleScreenEnter,
            HoverTextOn,                // HoverOnData
            HoverTextOff,               // HoverOnData
            TitleLeaderboardRequested,  // E_RunType
            CloseTitleLeaderboardRequested,
            UIEnemyPanelHoverOn,   // const PegDefinition*
            UIEnemyPanelHoverOff,  // const PegDefinition*
            RelicMenuOpened, RelicMenuClosed, RelicActivationUpdated, RelicMenuRequested,
            TitleScreenMenuRequestSettingsOpen, SaveSlotMenuOpened, SaveSlotMenuClosed,
            LeaderboardDataInitRequested, CommunityMenuOpened, CommunityMenuClosed,
            NewRunPromptOpenedRequested,
            NewRunPromptCanceled,               // E_RunType
            SaveReconciliationPromptRequested,  // SaveReconciliationRequestedData
            SaveReconciliationPromptOpened, SaveReconciliationPromptClosed, TitleScreenOpenComplete,
            EquipmentMagnifyRequested,  // EquipmentMagnifyData
            RelicMenuCloseRequested, EquipmentMenuCloseRequested, SettingsMenuCloseRequested,
            ListMenuOpenComplete, ChallengeCompletePresentationRequested, RunTypeMenuOpenRequested,
            RunTypeMenuClosed, CloseRunReviewLeaderboardRequested,
            UnlockPromptRequested,  // UnlockPromptRequestedData
            UnlockPromptOpened,
            UnlockPromptClosed,  // int: prompts still queued
            RunTypeMenuPreOpen,  // E_RunType
            ModifierMenuOpenRequested, ModifierMenuOpened, ModifierMenuClosed, UpdateNotesClosed,
            SeedInputOpen, SeedInputClosed, AppleNotificationPromptRequested,
            AppleCloudSaveRetrieveAttempted,  // bool
            CharacterSelectMenuOpenComplete, SaveConflictPromptSkipped,
            AppleNotificationPermRequestComplete, AppleGKAccessPointDisplayRequested,
            AppleGKAccessPointHideRequested, DruidFineAimHintEnable, DruidFineAimHintDisable,
            AppleCloudOfflinePromptRequested, WheelOfWoesStartRequested,
            EncoreMenuOpenRequested,  // EncoreMenuOpenRequestedData
            EncoreMenuCloseRequested, EncoreMenuBackButtonRequested,
            InfectionHelperUnhideRequested,  // InfectionHelperUnhideRequestedData
            GPGAuthenticationComplete, COUNT)

}  // namespace N_game
