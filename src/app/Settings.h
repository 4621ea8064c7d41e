#pragma once

#include <flatbuffers/flatbuffers.h>

#include <array>

#include "app/events/Subscriptions.h"
#include "app/texts/E_AppLanguage.h"
#include "engine/objects/Life.h"
#include "engine/system/Display.h"

namespace N_saveData {
struct SettingsSaveData;
}

namespace N_application {

// What the player of this slot prefers. A change acts and is kept at once.
class Settings final : public engine::Living {
 public:
  // Save files hold these numbers.
  ENGINE_MEMBER_ENUM(E_Setting, int, INVALID = -1, Resolution, IsFullscreen, UseVSync, MasterVolume,
                     MusicVolume, SoundEffectsVolume, ShouldMuteInBackground, TextSpeed, RumbleOn,
                     ScreenshakeOn, TextEffectsOn, AutoFastTallyOn, Deadzone, ShowPlayTimer,
                     ShowShotCount, Language, TouchSensitivity, Performance, ZoomDuringShot,
                     HighFPS, Notifications, SimSpeed, Arachnophobia, ShowLeaderboard, COUNT)

  static Settings* singleton() { return _singleton.get(); }
  static void init();
  static void reset();

  float getFloatValue(E_Setting setting) const { return at(setting).floatValue; }
  int getIntValue(E_Setting setting) const { return at(setting).intValue; }
  bool getBoolValue(E_Setting setting) const { return at(setting).boolValue; }
  void updateValue(E_Setting setting, float value);
  void updateValue(E_Setting setting, int value);
  void updateValue(E_Setting setting, bool value);
  E_AppLanguage currentLanguage() const;
  void applyDefaults();

  const std::vector<engine::Resolution>& resolutions() const { return _resolutions; }

  flatbuffers::Offset<N_saveData::SettingsSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  // Entries that can't be meant get their defaults; those that are not stored stay as they are.
  void deserialize(const N_saveData::SettingsSaveData& saved);

 private:
  void applyDefaultsInWindow();
  void applyAll();
  struct SettingData {
    float floatValue = 0;
    int intValue = 0;
    bool boolValue = false;
  };
  static constexpr int count = static_cast<int>(E_Setting::COUNT);
  using Entries = std::array<SettingData, count>;

  SettingData& at(E_Setting setting) { return _settings[static_cast<int>(setting)]; }
  const SettingData& at(E_Setting setting) const { return _settings[static_cast<int>(setting)]; }
  Entries defaults() const;
  void learnResolutions();
  int enlist(int width, int height);
  engine::Resolution resolutionToSave() const;
  int numberOfResolution(const N_saveData::SettingsSaveData& saved, int savedNumber);
  bool isSound(E_Setting setting, const SettingData& value) const;
  void executeSetting(E_Setting setting);
  void keep(E_Setting setting);
  void onSlotChanged();

  Entries _settings;
  Subscriptions _events;
  // Each size once. What the player chose is one of them, even if only another screen has it.
  std::vector<engine::Resolution> _resolutions;
  int _ownResolution = 0;  // the number of the screen's
  static engine::Ref<Settings> _singleton;
};

}  // namespace N_application
