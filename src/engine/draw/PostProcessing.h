#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Component.h"

namespace engine {

// What becomes of a camera's whole picture once it is drawn.
struct PostProcessingProfile {
  struct Effect {
    static void describe(Describe<Effect>&);

    bool isEnabled = false;
    float intensity = 0;
  };
  struct ColorGrading {
    static void describe(Describe<ColorGrading>&);

    bool isEnabled = false;
    float postExposure = 0;  // 1 is twice as bright
    float saturation = 1;    // 0 is grey
    float contrast = 1;
    Vec3 blueOutput{0, 0, 1};  // how much of each colour blue is made of
  };
  // Scissors go through the whole picture, and its halves slip along the line.
  struct Cut {
    Vec2 point{0.5f};  // of the picture's width and height
    float angle = 0;   // degrees
    float slip = 0;    // of the picture's height; 0: it is whole
  };
  static void describe(Describe<PostProcessingProfile>&);

  bool changesAnything() const;

  Effect vignette;             // 1 leaves the corners black
  Effect bloom;                // bright things shine by so much
  Effect chromaticAberration;  // colours part by that much of the picture's width, at its edge
  ColorGrading colorGrading;
  Cut cut;  // set by the game in play, never authored
};

// Gives the picture of the camera on the same object another look.
class PostProcessing final : public Component {
 public:
  static void describe(Describe<PostProcessing>&);

  PostProcessingProfile profile;
};

}  // namespace engine
