#pragma once

#include <vector>

#include "engine/data/Math.h"

namespace engine {

// Shown over everything in this frame's picture, a pixel or two wide.
void debugLine(const Vec3& from, const Vec3& to, const Color& color = {});

struct DebugLine {
  Vec3 from, to;
  Color color;
};
const std::vector<DebugLine>& debugLines();  // of this frame

}  // namespace engine
