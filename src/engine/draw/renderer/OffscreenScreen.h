#pragma once

#include "engine/data/Math.h"

namespace engine {

// Makes an OpenGL context without a window current, once for the program, and a framebuffer of that
// size to draw into. For tests and measurements.
void useOffscreenScreen(glm::ivec2 pixels);

}  // namespace engine
