#include "engine/draw/renderer/Shaders.h"

#include <epoxy/gl.h>

#include <stdexcept>
#include <string>
#include <utility>

namespace engine {

unsigned makeProgram(const char* vertexShader, const char* fragmentShader) {
  const unsigned program = glCreateProgram();
  for (const auto& [kind, source] :
       {std::pair{GL_VERTEX_SHADER, vertexShader}, std::pair{GL_FRAGMENT_SHADER, fragmentShader}}) {
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader);
  }
  glLinkProgram(program);
  int isLinked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
  if (!isLinked) {
    char message[1024] = "";
    glGetProgramInfoLog(program, sizeof(message), nullptr, message);
    throw std::runtime_error(std::string("the graphics driver refuses a shader: ") + message);
  }
  return program;
}

}  // namespace engine
