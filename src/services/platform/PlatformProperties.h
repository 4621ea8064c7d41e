#pragma once

#include "engine/data/Enum.h"

namespace N_platform {

ENGINE_ENUM(Platform, int, INVALID = -1, XboxOne, Switch, PS4, iOS, tvOS, Windows, MacOS, iiRcade,
            Android, COUNT)

// What holds for the whole game on one kind of machine. A plain value: the program installs the one
// for the machine it was built for, before the first scene.
struct PlatformProperties {
  N_platform::Platform Platform = N_platform::Platform::INVALID;
  bool UseSpecialSaveLogic = false;  // saves go through the games service while signed in
  bool IgnoreKeyboardInput = false;  // nor is the mouse read
  bool UseGarbageCollectionManager = false;
  bool ShouldShowPressAScreen = false;
  bool MustUseActiveUserName = false;
  bool IsApple = false;
  bool SupportsAdjustingVideoSettings = false;
  bool NeedsBigUI = false;        // a small screen, held in the hand
  bool CanShowDiscordURL = true;  // links to where players meet
};

inline constexpr PlatformProperties phone{.Platform = Platform::Android,
                                          .UseSpecialSaveLogic = true,
                                          .IgnoreKeyboardInput = true,
                                          .NeedsBigUI = true};

inline constexpr PlatformProperties desktop{.Platform = Platform::Windows,
                                            .SupportsAdjustingVideoSettings = true};

}  // namespace N_platform
