#pragma once

#include "engine/data/Math.h"

namespace engine {

// What becomes of a picture's colours once it is tinted.
struct Finish {
  Color replaceColor;
  float replacePercent = 0;  // 0 to 1: how far that colour takes the place of the picture's own
  float desaturation = 0;    // 1 is grey
  bool isShape = false;      // all in the colour that it is tinted with
  bool shines = false;       // light: it is added to what lies behind, and covers nothing

  // `shines` doesn't count: light is drawn by the same shader, in the same batch.
  bool isPlain() const { return replacePercent <= 0 && desaturation <= 0 && !isShape; }
  friend bool operator==(const Finish& a, const Finish& b) {
    if (a.isPlain() || b.isPlain()) return a.isPlain() == b.isPlain();
    return a.replaceColor == b.replaceColor && a.replacePercent == b.replacePercent &&
           a.desaturation == b.desaturation && a.isShape == b.isShape;
  }
};

}  // namespace engine
