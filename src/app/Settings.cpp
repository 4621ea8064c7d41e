#include "app/Settings.h"

#include "app/PerfMan.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/texts/Language.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/platform/ConsoleHelper.h"
#include "settings_file_generated.h"

namespace N_application {

using namespace N_game;
using N_platform::Platform;

namespace {

Platform platform() { return ConsoleHelper::PlatformSpecificProperties.Platform; }
bool isPhone() { return platform() == Platform::iOS || platform() == Platform::Android; }
bool isConsole() { return platform() >= Platform::XboxOne && platform() <= Platform::PS4; }

std::unique_ptr<Settings> theSettings;

}  // namespace

engine::Ref<Settings> Settings::_singleton;

void Settings::init() {
  if (_singleton) return engine::log().error("Duplicate settings requested!");
  theSettings = std::make_unique<Settings>();
  _singleton = theSettings.get();
  if (ConsoleHelper::PlatformSpecificProperties.SupportsAdjustingVideoSettings) {
    theSettings->learnResolutions();
  }
  theSettings->applyDefaults();
  for (E_GameEvent event :
       {E_GameEvent::EGE_ProfileSlotChanged, E_GameEvent::EGE_SaveReconciledFromCloud}) {
    theSettings->_events.join<&Settings::onSlotChanged>(event, theSettings.get());
  }
}

void Settings::reset() { theSettings.reset(); }

Settings::Entries Settings::defaults() const {
  Entries entries;
  const auto set = [&](E_Setting setting) -> SettingData& {
    return entries[static_cast<int>(setting)];
  };
  for (E_Setting on :
       {E_Setting::IsFullscreen, E_Setting::UseVSync, E_Setting::ShouldMuteInBackground,
        E_Setting::RumbleOn, E_Setting::ScreenshakeOn, E_Setting::TextEffectsOn,
        E_Setting::ShowLeaderboard}) {
    set(on).boolValue = true;
  }
  set(E_Setting::MasterVolume).floatValue = 1;
  set(E_Setting::MusicVolume).floatValue = 0.85f;
  set(E_Setting::SoundEffectsVolume).floatValue = 1;
  set(E_Setting::TextSpeed).floatValue = 0.025f;
  set(E_Setting::Deadzone).floatValue = 0.4f;
  set(E_Setting::TouchSensitivity).floatValue = 5;
  set(E_Setting::ZoomDuringShot).floatValue = 1.2f;
  set(E_Setting::SimSpeed).floatValue = 0.8f;
  set(E_Setting::HighFPS).boolValue = !isPhone();
  set(E_Setting::Language).intValue = static_cast<int>(
      Language::GetAppLanguageForSystemLanguage(ConsoleHelper::GetSystemLanguage()));
  set(E_Setting::Performance).intValue =
      static_cast<int>(PerfMan::singleton()->currentPerfProfile().profileType);
  set(E_Setting::Resolution).intValue = _ownResolution;
  return entries;
}

void Settings::learnResolutions() {
  const engine::Display& display = engine::services().display;
  const engine::Resolution own = display.ownResolution();
  for (const engine::Resolution& size : display.resolutions()) {
    const int number = enlist(size.width, size.height);
    if (size.width == own.width && size.height == own.height) _ownResolution = number;
  }
}

// Gives its number; a new one is added.
int Settings::enlist(int width, int height) {
  const engine::Resolution size{width, height};
  auto found = std::ranges::find(_resolutions, size);
  if (found == _resolutions.end()) found = _resolutions.insert(found, size);
  return static_cast<int>(found - _resolutions.begin());
}

void Settings::applyDefaults() {
  _settings = defaults();
  applyAll();
}

void Settings::applyAll() {
  for (int i = 0; i < count; ++i) executeSetting(static_cast<E_Setting>(i));
}

void Settings::executeSetting(E_Setting setting) {
  const SettingData& value = at(setting);
  engine::Display& display = engine::services().display;
  switch (setting) {
    case E_Setting::Resolution: {
      if (_resolutions.empty()) return;
      int& number = at(setting).intValue;
      number = std::clamp(number, 0, static_cast<int>(_resolutions.size()) - 1);
      const engine::Resolution& size = _resolutions[number];
      engine::log().info("Setting resolution - width: " + std::to_string(size.width) +
                         " height: " + std::to_string(size.height) +
                         " fullscreen: " + (display.isFullScreen() ? "True" : "False"));
      return display.setResolution(size);
    }
    case E_Setting::IsFullscreen:
      return display.setFullScreen(value.boolValue);
    case E_Setting::UseVSync:
      if (!isConsole()) display.setVerticalSync(value.boolValue);
      return;
    case E_Setting::MasterVolume:
      return AudioMan::singleton()->setMasterVolume(value.floatValue);
    case E_Setting::MusicVolume:
      return AudioMan::singleton()->setMusicVolume(value.floatValue);
    case E_Setting::SoundEffectsVolume:
      return AudioMan::singleton()->setSfxVolume(value.floatValue);
    case E_Setting::ShouldMuteInBackground:
      return AudioMan::singleton()->setMuteInBackground(value.boolValue);
    case E_Setting::TextEffectsOn:
      return GameEventDispatcher::fireEvent(E_GameEvent::EGE_StringTablesLoaded);
    case E_Setting::Deadzone:
      return Control::setDeadzoneOverride("StickDeadzone", value.floatValue);
    case E_Setting::Language:
      return ApplicationStateMachine::reloadStringTables(currentLanguage());
    case E_Setting::Performance:
      if (isConsole()) return;
      PerfMan::singleton()->updatePerfProfile(value.intValue);
      return GameEventDispatcher::fireEvent(E_GameEvent::EGE_PerfSettingUpdated);
    case E_Setting::HighFPS: {
      const bool isCapped = value.boolValue && isPhone();
      const int cap = PerfMan::singleton()->currentPerfProfile().fpsCapTarget;
      return display.setTargetFrameRate(isCapped ? cap : -1);
    }
    default:
      return;  // read by others, whenever they need it
  }
}

void Settings::keep(E_Setting setting) {
  executeSetting(setting);
  DuskbannerStorage::saveSettings(Profile::singleton()->getProfileSlot());
}

void Settings::updateValue(E_Setting setting, float value) {
  at(setting).floatValue = value;
  keep(setting);
}
void Settings::updateValue(E_Setting setting, int value) {
  at(setting).intValue = value;
  keep(setting);
}
void Settings::updateValue(E_Setting setting, bool value) {
  at(setting).boolValue = value;
  keep(setting);
}

E_AppLanguage Settings::currentLanguage() const {
  return static_cast<E_AppLanguage>(getIntValue(E_Setting::Language));
}

void Settings::onSlotChanged() {
  const int slot = Profile::singleton()->getProfileSlot();
  if (DuskbannerStorage::hasSettings(slot)) {
    DuskbannerStorage::loadSettings(slot);
  } else {
    applyDefaultsInWindow();
  }
}

// A new profile changes nothing about the window that the player has made for the game.
void Settings::applyDefaultsInWindow() {
  const Entries before = std::exchange(_settings, defaults());
  for (E_Setting own : {E_Setting::Resolution, E_Setting::IsFullscreen, E_Setting::UseVSync})
    at(own) = before[static_cast<int>(own)];
  applyAll();
}

flatbuffers::Offset<N_saveData::SettingsSaveData> Settings::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<flatbuffers::Offset<N_saveData::SettingSaveData>> entries;
  for (const SettingData& entry : _settings) {
    entries.push_back(N_saveData::CreateSettingSaveData(builder, entry.floatValue, entry.intValue,
                                                        entry.boolValue));
  }
  const engine::Resolution size = resolutionToSave();
  return N_saveData::CreateSettingsSaveDataDirect(builder, &entries, size.width, size.height);
}

engine::Resolution Settings::resolutionToSave() const {
  if (_resolutions.empty()) return {};
  const int number = getIntValue(E_Setting::Resolution);
  return number == _ownResolution ? engine::Resolution{-1} : _resolutions[number];
}

// Older files only have the number that it had on the screen of then.
int Settings::numberOfResolution(const N_saveData::SettingsSaveData& saved, int savedNumber) {
  if (_resolutions.empty() || saved.Width() == 0) return savedNumber;
  return saved.Width() < 0 ? _ownResolution : enlist(saved.Width(), saved.Height());
}

bool Settings::isSound(E_Setting setting, const SettingData& value) const {
  if (!std::isfinite(value.floatValue)) return false;
  switch (setting) {
    case E_Setting::SimSpeed:
      return value.floatValue > 0;  // at 0 nothing would ever move again
    case E_Setting::Language:
      return value.intValue >= 0 && value.intValue < static_cast<int>(E_AppLanguage::COUNT);
    case E_Setting::Performance:
      return value.intValue >= 0 && value.intValue < PerfMan::singleton()->profileCount();
    case E_Setting::Resolution:
      return value.intValue >= 0;
    default:
      return true;
  }
}

void Settings::deserialize(const N_saveData::SettingsSaveData& saved) {
  const auto* entries = saved.Settings();
  if (!entries) return;
  const Entries usual = defaults();
  for (flatbuffers::uoffset_t i = 0; i < entries->size() && i < count; ++i) {
    const auto* entry = entries->Get(i);
    const auto setting = static_cast<E_Setting>(i);
    SettingData value{entry->FloatValue(), entry->IntValue(), entry->BoolValue()};
    if (setting == E_Setting::Resolution)
      value.intValue = numberOfResolution(saved, value.intValue);
    _settings[i] = isSound(setting, value) ? value : usual[i];
    executeSetting(setting);
  }
}

}  // namespace N_application
