#pragma once

namespace engine {

// A program for the graphics card. Throws with the driver's words when it refuses one.
unsigned makeProgram(const char* vertexShader, const char* fragmentShader);

}  // namespace engine
