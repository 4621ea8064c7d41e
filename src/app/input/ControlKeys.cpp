#include "app/input/ControlKeys.h"

#include "app/texts/StringTable.h"
#include "engine/data/Lowered.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "run/definitions/GameParams.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

using N_platform::Platform;

bool isOnController(ControlKeys::E_Code code) {
  return ControlKeys::deviceOf(code) == E_Device::Controller;
}

std::string textOf(const std::string& glyphId) {
  const bool isKnown = StringTable::containsEntryForId(E_StringTable::InputGlyphs, glyphId);
  return isKnown ? StringTable::getEntry(E_StringTable::InputGlyphs, glyphId) : "[" + glyphId + "]";
}

// By the name of the first controller, for when the one in use doesn't tell its family.
std::string suffixByName(Platform platform) {
  const auto& pads = engine::services().input.pads();
  std::string suffix = platform == Platform::Android   ? "_xboxone"
                       : platform == Platform::Windows ? "_xbox360"
                                                       : "_mfi";
  if (pads.empty()) return suffix;
  const ControlKeys::ControllerNames& known =
      platform == Platform::Android   ? ControlKeys::SteamMacDefaults
      : platform == Platform::Windows ? ControlKeys::SteamPCDefaults
                                      : ControlKeys::AppleDefaults;
  std::string name = engine::lowered(pads[0].name);
  // A television lists its remote control first.
  if (platform == Platform::tvOS && name.find("basic") != std::string::npos && pads.size() > 1) {
    name = pads[1].name;
  }
  known.assignIfRelevant(suffix, name);
  return suffix;
}

std::string suffixOf(ControllerType type) {
  const Platform platform = ConsoleHelper::PlatformSpecificProperties.Platform;
  if (platform == Platform::XboxOne || platform == Platform::iiRcade) return "_xboxone";
  if (platform == Platform::Switch) return "_switch";
  if (platform == Platform::PS4) return "_ps4";
  if (type == ControllerType::MFI) return "_mfi";
  if (type == ControllerType::PS4) return "_ps4";
  if (type == ControllerType::XboxOne) return "_xboxone";
  return suffixByName(platform);
}

}  // namespace

const ControlKeys::ControllerNames ControlKeys::SteamPCDefaults{
    .ps3ControllerStrings = {"ps3"},
    .ps4ControllerStrings = {"wireless controller", "ps4", "sony", "ps5"},
    .switchControllerStrings = {"wireless gamepad", "switch", "nintendo"},
    .xbox360ControllerStrings = {"360", "xbox 360 wireless receiver for windows", "xbox",
                                 "windows"},
    .xboxOneControllerStrings = {"xbox bluetooth gamepad", "xbox one"},
    .mfiControllerStrings = {"mfi", "apple", "ipod"}};

const ControlKeys::ControllerNames ControlKeys::SteamMacDefaults = [] {
  ControllerNames names = SteamPCDefaults;
  names.ps4ControllerStrings = {"unknown wireless controller", "ps4", "sony", "ps5"};
  return names;
}();

const ControlKeys::ControllerNames ControlKeys::AppleDefaults{
    .ps4ControllerStrings = {"dualshock", "sony"},
    .xboxOneControllerStrings = {"xbox", "microsoft"},
    .mfiControllerStrings = {"mfi", "apple", "ipod"}};

bool ControlKeys::ControllerNames::assignIfRelevant(std::string& output,
                                                    std::string_view queryString) const {
  const std::string query = engine::lowered(queryString);
  const std::pair<const Names&, const char*> families[] = {
      {ps3ControllerStrings, "_ps3"},         {ps4ControllerStrings, "_ps4"},
      {switchControllerStrings, "_switch"},   {xboxOneControllerStrings, "_xboxone"},
      {xbox360ControllerStrings, "_xbox360"}, {mfiControllerStrings, "_mfi"}};
  for (const auto& [names, suffix] : families) {
    const bool isRelevant = std::any_of(names.begin(), names.end(), [&](std::string_view name) {
      return query.find(name) != std::string::npos;
    });
    if (!isRelevant) continue;
    output = suffix;
    return true;
  }
  return false;
}

E_Device ControlKeys::deviceOf(E_Code code) {
  if (code >= E_Code::MousePosition && code <= E_Code::Backspace) return E_Device::KeyboardMouse;
  if (code >= E_Code::Thumbstick0 && code <= E_Code::ControllerButton3) return E_Device::Controller;
  if (code >= E_Code::LeftAbilityArea && code <= E_Code::AnyArea) return E_Device::Touch;
  return E_Device::INVALID;
}

std::string ControlKeys::getGlyphForKeyCode(E_Code keyCode, ControllerType controllerType) {
  if (_overrideGlyphWithScreenshotHelper && GameParams::enableScreenshotHelper()) {
    return getGlyphForKeycodeOverride(keyCode);
  }
  const std::string id = engine::enumName(keyCode);
  return textOf(isOnController(keyCode) ? id + suffixOf(controllerType) : id);
}

std::string ControlKeys::_overrideSuffixForScreenshots;
bool ControlKeys::_overrideGlyphWithScreenshotHelper = false;

void ControlKeys::setSuffixAndShouldOverride(std::string suffix, bool shouldUseOverride) {
  _overrideSuffixForScreenshots = std::move(suffix);
  _overrideGlyphWithScreenshotHelper = shouldUseOverride;
}

std::string ControlKeys::getGlyphForKeycodeOverride(E_Code keyCode) {
  const std::string id = engine::enumName(keyCode);
  return textOf(isOnController(keyCode) ? id + _overrideSuffixForScreenshots : id);
}

}  // namespace N_game
