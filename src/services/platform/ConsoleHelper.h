#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/system/Files.h"
#include "services/platform/PlatformProperties.h"

namespace N_game {

ENGINE_ENUM(RichPresenceType, int, richtext_Act1, richtext_Boss1, richtext_Act2, richtext_Boss2,
            richtext_Act3, richtext_Boss3, richtext_Menus)
ENGINE_ENUM(HeroStatisticType, int, Runs, Elites, MonstersDefeated, Trinkets, Victories, Gold)
// Those with a progress, as the platforms number them.
ENGINE_ENUM(AchievementType, int, INVALID = -1, COLLECT_ALL_RELICS = 43, MASTER_ALL_RELICS,
            COLLECT_ALL_UPDATE1_RELICS = 53, MASTER_ALL_UPDATE1_RELICS)

// The platform's services as the game sees them. What the machine at hand does not have answers
// with what the game does without it.
class ConsoleHelper {
 public:
  // The phone's until the program or a test installs another one.
  static N_platform::PlatformProperties PlatformSpecificProperties;

  static bool IsCurrentlyResettingGameToPressAScreen;
  static std::function<void()> OnForceReturnToTitleScreen;

  static void OnGameStart();
  static void OnUpdate();
  static void OnGameEnd();
  static bool HasFinishedInitialPlatformSpecificLoad() { return true; }

  // The storage hands its blocks over here while the games service keeps them. An empty block
  // stands for a file that is gone. Each call uploads all blocks.
  static void OnSaveMataData(engine::Bytes data);
  static void OnSaveGameData(engine::Bytes data, int slot);
  static void OnSaveOptionsData(engine::Bytes data, int slot);
  static void OnSaveLeaderboardsData(engine::Bytes data, int slot);
  static std::function<void()> SaveToCloud;  // set by the games service

  static bool IsOnlineMode();  // with leaderboards of a games service

  static void LoadCloudSaveFromSlot(int) {}  // the games service loads all slots at once
  static void OnRichPresenceChange(RichPresenceType) {}
  static void OnAchievementProgressMade(AchievementType, float) {}  // 0 to 100
  static void OnHeroStatisticIncrementInteger(HeroStatisticType, int) {}
  static void OnHeroStatisticIncrementFloat(HeroStatisticType, float) {}
  static std::string ActiveIdAsLeaderboardName() { return {}; }
  static void SetControllerVibration(float leftMotor, float rightMotor);  // 0 to 1; until changed
  static std::string GetSystemLanguage();  // as the system names it: "en_GB"
};

}  // namespace N_game
