/*
 * Names the profile's fields for authored data and decides whether a profile would alter the
 * picture at all. The cut has no described field, yet it counts in that decision.
 */
#include "engine/draw/PostProcessing.h"

namespace engine {
namespace {

const Registered<PostProcessing> registered{"PostProcessing"};

}  // namespace

void PostProcessingProfile::Effect::describe(Describe<Effect>& type) {
  type.field("enabled", &Effect::isEnabled).field("intensity", &Effect::intensity);
}

void PostProcessingProfile::ColorGrading::describe(Describe<ColorGrading>& type) {
  type.field("enabled", &ColorGrading::isEnabled)
      .field("postExposure", &ColorGrading::postExposure)
      .field("saturation", &ColorGrading::saturation)
      .field("contrast", &ColorGrading::contrast)
      .field("blueOutput", &ColorGrading::blueOutput);
}

void PostProcessingProfile::describe(Describe<PostProcessingProfile>& type) {
  type.field("vignette", &PostProcessingProfile::vignette)
      .field("bloom", &PostProcessingProfile::bloom)
      .field("chromaticAberration", &PostProcessingProfile::chromaticAberration)
      .field("colorGrading", &PostProcessingProfile::colorGrading);
}

// An effect counts only if it is enabled and its intensity is above zero. Colour grading counts as
// soon as it is enabled, even with neutral values. Of the cut only the slip matters, in either
// direction: a point or angle without it changes nothing.
bool PostProcessingProfile::changesAnything() const {
  const auto isSeen = [](const Effect& effect) { return effect.isEnabled && effect.intensity > 0; };
  return isSeen(vignette) || isSeen(bloom) || isSeen(chromaticAberration) ||
         colorGrading.isEnabled || cut.slip != 0;
}

void PostProcessing::describe(Describe<PostProcessing>& type) {
  type.base<Component>().field("profile", &PostProcessing::profile);
}

}  // namespace engine
