#include "app/PerfMan.h"

#include "engine/data/Lowered.h"
#include "engine/objects/Engine.h"
#include "engine/system/Display.h"
#include "engine/system/Log.h"
#include "engine/system/Machine.h"
#include "services/platform/ConsoleHelper.h"

namespace N_application {
namespace {

constexpr int fastPhone = 2300;  // MHz; a phone must be faster than this for the middle tier

void logMachine(const engine::Machine::Info& info) {
  engine::log().info("SystemInfo:\nDeviceModel: " + info.deviceModel +
                     "\nDevicename: " + info.deviceName + "\nDeviceType: " + info.deviceType +
                     "\ngraphicsDeviceName: " + info.graphicsName + "\ngraphicsDeviceVendor: " +
                     info.graphicsVendor + "\ngraphicsDeviceVersion: " + info.graphicsVersion +
                     "\ngraphicsMemorySize: " + std::to_string(info.graphicsMemory) +
                     "\noperatingSystem: " + info.operatingSystem +
                     "\nprocessorCount: " + std::to_string(info.processorCount) +
                     "\nprocessorFrequency: " + std::to_string(info.processorFrequency) +
                     "\nprocessorType: " + info.processorType +
                     "\nSystemMemorySize: " + std::to_string(info.systemMemory));
}

bool isAmd(const std::string& graphicsName) {
  return engine::lowered(graphicsName).find("amd") != std::string::npos;
}

E_PerfProfileTypes tierOf(N_platform::Platform platform, const engine::Machine::Info& info) {
  using enum N_platform::Platform;
  switch (platform) {
    case Windows:
    case iiRcade:
      return E_PerfProfileTypes::Mid;
    case MacOS:
      return isAmd(info.graphicsName) ? E_PerfProfileTypes::Mid : E_PerfProfileTypes::Low;
    case Android:
      return info.processorFrequency > fastPhone ? E_PerfProfileTypes::Mid
                                                 : E_PerfProfileTypes::Low;
    default:
      return E_PerfProfileTypes::Invalid;
  }
}

}  // namespace

void PerfMan::describe(engine::Describe<PerfMan>& type) {
  type.required("perfProfiles", &PerfMan::_perfProfiles)
      .field("switchPerfProfile", &PerfMan::_switchPerfProfile)
      .field("xboxPerfProfile", &PerfMan::_xboxPerfProfile)
      .field("ps4PerfProfile", &PerfMan::_ps4PerfProfile)
      .check<&PerfMan::check>();
}
static const engine::Registered<PerfMan> registered{"PerfMan"};

void PerfMan::check(const engine::Value& where) const {
  if (_perfProfiles.empty()) where.fail("there must be a profile");
  for (int i = 0; i < profileCount(); ++i) {
    if (static_cast<int>(_perfProfiles[i].profileType) != i) {
      where.fail("the profiles must stand in the order Low, Mid, High");
    }
  }
}

void PerfMan::onCreated() {
  if (_singleton) {
    engine::log().error("PerfMan already exists, cannot create a new instance!");
    return;
  }
  _singleton = this;
  _currentPerfProfile = &getProfileForDevice();
  _currentPerfProfile->showHighFPSToggle = true;
  updateEngineQualitySettings();
  logMachine(engine::services().machine.info());
}

PerfSettingProfile& PerfMan::getProfileForDevice() {
  using enum N_platform::Platform;
  const N_platform::Platform platform = N_game::ConsoleHelper::PlatformSpecificProperties.Platform;
  if (platform == XboxOne && _xboxPerfProfile) return *_xboxPerfProfile;
  if (platform == Switch && _switchPerfProfile) return *_switchPerfProfile;
  if (platform == PS4 && _ps4PerfProfile) return *_ps4PerfProfile;
  if (platform == Windows || platform == MacOS || platform == iiRcade) {
    engine::services().display.setTargetFrameRate(-1);
  }
  const E_PerfProfileTypes tier = tierOf(platform, engine::services().machine.info());
  engine::log().info("PerfMan chooses type: " + engine::enumName(tier));
  for (PerfSettingProfile& profile : _perfProfiles) {
    if (profile.profileType == tier) return profile;
  }
  return _perfProfiles.front();
}

const std::string& PerfMan::getNameOfProfile(int index) const {
  return _perfProfiles.at(index).userFacingNameID;
}

void PerfMan::updatePerfProfile(int index) {
  if (index < 0 || index >= profileCount()) return;
  _currentPerfProfile = &_perfProfiles[index];
  engine::log().info("update perf profile to " + std::to_string(index));
  updateEngineQualitySettings();
}

void PerfMan::updateEngineQualitySettings() {
  engine::Display& display = engine::services().display;
  const int quality = _currentPerfProfile->engineQualitySetting;
  if (quality != display.quality() && quality < display.qualityCount()) display.setQuality(quality);
}

}  // namespace N_application
