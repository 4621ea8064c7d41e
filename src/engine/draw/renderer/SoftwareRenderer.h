#pragma once

namespace engine {

// Notes whether Mesa draws without a graphics card, because the game then avoids a fault of Mesa's.
// To be called as soon as there is an OpenGL context.
void noteSoftwareRenderer();

}  // namespace engine
