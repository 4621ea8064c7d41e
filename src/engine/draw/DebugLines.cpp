/*
 * Keeps the debug lines of the current frame in one list; adding and reading both go through the
 * same function, which empties it on first use in a new frame.
 */
#include "engine/draw/DebugLines.h"

#include "engine/objects/Engine.h"

namespace engine {
namespace {

std::vector<DebugLine>& linesOfThisFrame() {
  static std::vector<DebugLine> lines;
  static std::uint64_t frame = 0;
  const std::uint64_t now = current().countOf(Wait::For::Frame);
  // Stores the new count and compares the old one, so the list is cleared once per frame.
  if (std::exchange(frame, now) != now) lines.clear();
  return lines;
}

}  // namespace

void debugLine(const Vec3& from, const Vec3& to, const Color& color) {
  linesOfThisFrame().push_back({from, to, color});
}

const std::vector<DebugLine>& debugLines() { return linesOfThisFrame(); }

}  // namespace engine
