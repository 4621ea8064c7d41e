#pragma once

#include "app/PerfSettingProfile.h"
#include "engine/objects/Component.h"

namespace N_application {

// Objects that only machines of a tier, or of a better one, show.
struct PerfObjectToggleData {
  static void describe(engine::Describe<PerfObjectToggleData>&);

  E_PerfProfileTypes perfProfileType = E_PerfProfileTypes::Low;
  std::vector<engine::Ref<engine::SceneObject>> objectsToToggle;
};

class PerfSettingObjectToggler final : public engine::Component {
 public:
  static void describe(engine::Describe<PerfSettingObjectToggler>&);
  void updateSets();

 protected:
  void onEnabled() override;
  void onDisabled() override;

 private:
  std::vector<PerfObjectToggleData> _toggleSets;
};

}  // namespace N_application
