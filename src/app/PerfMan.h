#pragma once

#include "app/PerfSettingProfile.h"
#include "engine/objects/Component.h"

namespace N_application {

// Chooses a performance profile for the machine at hand, until the player chooses another one.
class PerfMan final : public engine::Component {
 public:
  static void describe(engine::Describe<PerfMan>&);
  static PerfMan* singleton() { return _singleton.get(); }

  const PerfSettingProfile& currentPerfProfile() const { return *_currentPerfProfile; }
  int profileCount() const { return static_cast<int>(_perfProfiles.size()); }
  const std::string& getNameOfProfile(int index) const;
  void updatePerfProfile(int index);  // an index without a profile changes nothing
  bool isPhone() const { return false; }

 protected:
  void onCreated() override;

 private:
  void check(const engine::Value& where) const;
  PerfSettingProfile& getProfileForDevice();
  void updateEngineQualitySettings();

  // Authored. The list goes by tier: settings keep a tier and read it as a place in the list.
  std::vector<PerfSettingProfile> _perfProfiles;
  std::optional<PerfSettingProfile> _switchPerfProfile, _xboxPerfProfile, _ps4PerfProfile;

  // Running
  PerfSettingProfile* _currentPerfProfile = nullptr;
  static inline engine::Ref<PerfMan> _singleton;
};

}  // namespace N_application
