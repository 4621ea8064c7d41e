#include "app/PerfSettingProfile.h"

namespace N_application {

void PerfSettingProfile::describe(engine::Describe<PerfSettingProfile>& type) {
  using P = PerfSettingProfile;
  type.required("userFacingNameID", &P::userFacingNameID)
      .required("profileType", &P::profileType)
      .field("disablePostProcessing", &P::disablePostProcessing)
      .field("disableVignettePP", &P::disableVignettePP)
      .field("disableBloomPP", &P::disableBloomPP)
      .field("disableChromaticAberationPP", &P::disableChromaticAberationPP)
      .field("disableColorGradingPP", &P::disableColorGradingPP)
      .field("engineQualitySetting", &P::engineQualitySetting)
      .field("simVisualizerDotCount", &P::simVisualizerDotCount)
      .field("useCheapDramaCamTest", &P::useCheapDramaCamTest)
      .field("useCheapSimVis", &P::useCheapSimVis)
      .field("cheapSimVisTestsBetweenDots", &P::cheapSimVisTestsBetweenDots)
      .field("simVisIdleUpdateFrameDelay", &P::simVisIdleUpdateFrameDelay)
      .field("simVisDotsToRefreshPerFrame", &P::simVisDotsToRefreshPerFrame)
      .field("fpsCapTarget", &P::fpsCapTarget)
      .field("showHighFPSToggle", &P::showHighFPSToggle);
}

}  // namespace N_application
