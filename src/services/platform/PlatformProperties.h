#pragma once

#include "engine/data/Enum.h"

namespace N_platform {

ENGINE_ENUM(Platform, int, INVALID = -1, XboxOne, Switch, PS4, iOS, tvOS, Windows, MacOS, iiRcade,
            Android, COUNT)

// What holds for the whole game on one kind of machine. A plain value: the program installs the one
// for the machine it was built for, before the first scene.
struct PlatformProperties {
  N_platform::Platform Platform = N_platform::Platform::INVALID;
  bool SupportsAchievements = false;
  bool CanShowAchievementSystemUI = false;  // the platform's own list of them
  bool CanAccessPersistentDataPath = true;  // files beside the saves
  bool UseSpecialSaveLogic = false;         // saves go through the games service while signed in
  bool SupportsAdjustingVideoSettings = false;
  bool RefreshPlayfabNameAfterPressA = false;
  bool IsApple = false;
  bool ShouldAllowExitingGame = false;
  bool ShouldShowAccountPickerButtonOnTitleScreen = false;
  bool HaltAfterPressingAOnTitle = false;  // the platform decides when it goes on from there
  bool ShouldShowPressAScreen = false;
  bool MustUseActiveUserName = false;
  bool HasAccount = false;           // gives the player a name; otherwise the player chooses one
  bool CanShowDiscordURL = true;     // links to where players meet
  bool IgnoreKeyboardInput = false;  // nor is the mouse read
  bool UseGarbageCollectionManager = false;
  float LeaderboardTimeOutTime = 10;  // seconds
  bool RequiresExplicitVirtualKeyboard = false;
  bool NeedsBigUI = false;  // a small screen, held in the hand
};

inline constexpr PlatformProperties phone{.Platform = Platform::Android,
                                          .SupportsAchievements = true,
                                          .CanShowAchievementSystemUI = true,
                                          .UseSpecialSaveLogic = true,
                                          .RefreshPlayfabNameAfterPressA = true,
                                          .HasAccount = true,
                                          .IgnoreKeyboardInput = true,
                                          .NeedsBigUI = true};

inline constexpr PlatformProperties desktop{.Platform = Platform::Windows,
                                            .SupportsAdjustingVideoSettings = true,
                                            .ShouldAllowExitingGame = true};

}  // namespace N_platform
