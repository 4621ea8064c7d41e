#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/Listeners.h"
#include "engine/system/Files.h"
#include "services/platform/PlatformProperties.h"
#include "services/platform/RichPresence.h"

namespace N_game {

ENGINE_ENUM(HeroStatisticType, int, Runs, Elites, MonstersDefeated, Trinkets, Victories, Gold)
// Those with a progress, as the platforms number them.
ENGINE_ENUM(AchievementType, int, INVALID = -1, KILLER_JOKE_CHALLENGE = 32,
            ENEMIES_DEFEAT_THEMSELVES = 35, ALL_CLASS_SKILLS_USED = 39, COLLECT_ALL_RELICS = 43,
            MASTER_ALL_RELICS, DEFEAT_MIMICS = 47, COLLECT_ALL_UPDATE1_RELICS = 53,
            MASTER_ALL_UPDATE1_RELICS, _COUNT = 80)

// Which slot was loaded by the platform; none: all of them.
struct SlotEventArgs {
  std::optional<int> Slot;
  bool HasSlotSet() const { return Slot.has_value(); }
};

// The platform's services as the game sees them. Where the machine has no such service, the answers
// let the game go on without it.
class ConsoleHelper {
 public:
  // The phone's until the program or a test installs another one.
  static N_platform::PlatformProperties PlatformSpecificProperties;

  static bool IsCurrentlyResettingGameToPressAScreen;
  static inline bool IsCurrentlyOnTitleScreen = true;  // or on the way there from the start

  // What the platform tells the game
  static std::function<void()> OnForceReturnToTitleScreen;
  static inline engine::Listeners<const SlotEventArgs&> GameLoaded;  // saves came from elsewhere
  static inline engine::Listeners<> ActiveUserReplaced;
  static inline engine::Listeners<bool> OnlineModeChanged;
  static inline engine::Listeners<> OnResolutionChange;
  static inline engine::Listeners<const std::string&> OnVirtualKeyboardClosed;
  static inline std::function<void()> OnAllowContinuingPastPressAScreen;
  static inline std::function<void()> OnTitleScreenPlayButtonActionCanceled;
  static void OnForcePause();
  static void OnForceClearGameCache();
  static void OnGameLoaded(const SlotEventArgs& slot) { GameLoaded(slot); }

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

  // The house's own service for records wants a name for each player. Once begun, the game tries
  // again and again to send one.
  static inline bool HasSetPlayfabDisplayName = false;
  static inline int framesUntilNextPlayFabNameSetAttempt = -1;  // below 1: at rest
  static void TrySetPlayfabNamePeriodically(bool resetPlayfabDisplayName, int framesToWait = 1);
  static void OnActiveUserChanged();  // somebody else plays now
  static bool CanPublishLeaderboardEntries() { return HasSetPlayfabDisplayName; }

  // What the game tells the platform. Nobody listens on the machines that this game is built for.
  static void LoadCloudSaveFromSlot(int) {}  // the games service loads all slots at once
  static void ResolveSaveConflict(int) {}    // 0: the save that is here was kept
  static void OnAccountPickerButtonPressed() {}
  static void OnTitleScreenPlayButtonPressed() {}
  static void ShowPlatformProfileUI(const std::string&) {}  // of the player with this name
  static void OnRichPresenceChange(RichPresenceType type) { RichPresence::setRichPresence(type); }
  static void OnAchievementUnlocked(AchievementType) {}
  static void ShowAchievementsSystemUI() {}
  static void OnAchievementProgressMade(AchievementType, float) {}  // 0 to 100
  static void OnHeroStatisticIncrementInteger(HeroStatisticType, int) {}
  static void OnHeroStatisticIncrementFloat(HeroStatisticType, float) {}

  static std::string ActiveUserName() { return {}; }
  static std::string ActiveUserUniqueID() { return {}; }
  static std::string ActiveIdAsLeaderboardName() { return {}; }
  static std::string ConvertIDNameToEntryDisplayName(const std::string& name) { return name; }
  static bool ContainsPressAButtonOnTitleScreen() { return false; }
  static bool CanSelectUserInLeaderboardView() { return false; }
  // Text comes in through OnVirtualKeyboardClosed: without such a keyboard it stays as it was.
  static void LaunchVirtualKeyboard(const std::string& text, const std::string& title,
                                    const std::string& description);
  static void SetControllerVibration(float leftMotor, float rightMotor);  // 0 to 1; until changed
  static std::string GetSystemLanguage();  // as the system names it: "en_GB"

 private:
  static void countDownToNameSetAttempt();
};

}  // namespace N_game
