#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Describe.h"

namespace N_application {

// Settings files keep these numbers.
ENGINE_ENUM(E_PerfProfileTypes, int, Invalid = -1, Low, Mid, High, COUNT)

// What the game spends on its looks on one kind of machine.
struct PerfSettingProfile {
  static void describe(engine::Describe<PerfSettingProfile>&);

  TextId userFacingNameID;  // of the scene texts
  E_PerfProfileTypes profileType = E_PerfProfileTypes::Invalid;
  bool disablePostProcessing = false;
  bool disableVignettePP = false;
  bool disableBloomPP = false;
  bool disableChromaticAberationPP = false;
  bool disableColorGradingPP = false;
  int engineQualitySetting = 0;  // the display's
  int simVisualizerDotCount = 0;
  bool useCheapDramaCamTest = false;
  bool useCheapSimVis = false;
  std::uint32_t cheapSimVisTestsBetweenDots = 0;
  std::uint32_t simVisIdleUpdateFrameDelay = 0;
  std::uint32_t simVisDotsToRefreshPerFrame = 0;
  int fpsCapTarget = 60;
  bool showHighFPSToggle = false;
};

}  // namespace N_application
