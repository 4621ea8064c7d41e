#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

// A line or ribbon at one place, in the world.
struct StrokeCut {
  Vec2 middle;
  Vec2 edge;     // from the middle to the left edge
  Vec2 outward;  // the same way, for one unit
  Vec2 end{0};   // at the line's two ends: one unit outward; elsewhere 0
};

// What lies between two cuts. It fades over one pixel at its edges and ends; where it is thinner
// than that, it pales instead.
void drawStroke(Painter& painter, const StrokeCut& from, const StrokeCut& to, Color color);

}  // namespace engine
