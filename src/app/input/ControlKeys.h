#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/input/E_Device.h"

namespace N_game {

// The keys, buttons, sticks and touch areas that actions are mapped to, and how they are shown.
class ControlKeys {
 public:
  ENGINE_MEMBER_ENUM(E_Code, int, INVALID = 0, MousePosition, MouseButton0, MouseButton1,
                     MouseWheel, Escape = 100, Space, Enter, A, B, C, D, E, F, G, H, I, J, K, L, M,
                     N, O, P, Q, R, S, T, U, V, W, X, Y, Z, N0, N1, N2, N3, N4, N5, N6, N7, N8, N9,
                     UpArrow, RightArrow, DownArrow, LeftArrow, LeftShift, RightShift, LeftControl,
                     RightControl, Backspace, Thumbstick0 = 10000, Thumbstick1, Dpad, LeftBumper,
                     RightBumper, LeftTrigger, RightTrigger, OptionButton0, OptionButton1,
                     ControllerButton0, ControllerButton1, ControllerButton2, ControllerButton3,
                     LeftAbilityArea, RightAbilityArea, AimArea, TouchPauseMenu, DefaultArea,
                     AnyArea, COUNT)

  // How the makers' drivers name their controllers, in lower case, by family.
  struct ControllerNames {
    using Names = std::vector<std::string_view>;
    Names ps3ControllerStrings, ps4ControllerStrings, switchControllerStrings;
    Names xbox360ControllerStrings, xboxOneControllerStrings, mfiControllerStrings;

    // Sets `output` to the ending of the family's glyphs; leaves it when no family is known.
    bool assignIfRelevant(std::string& output, std::string_view queryString) const;
  };
  static const ControllerNames SteamPCDefaults, SteamMacDefaults, AppleDefaults;

  // The device that has this key: what a mapping to it must name.
  static E_Device deviceOf(E_Code code);

  // The text that shows a key; "[Id]" where there is none.
  static std::string getGlyphForKeyCode(E_Code keyCode, ControllerType controllerType);

  // Shows one controller family whatever is plugged in, for pictures of the game.
  static void setSuffixAndShouldOverride(std::string suffix, bool shouldUseOverride);
  static std::string getGlyphForKeycodeOverride(E_Code keyCode);

 private:
  static std::string _overrideSuffixForScreenshots;
  static bool _overrideGlyphWithScreenshotHelper;
};

}  // namespace N_game
