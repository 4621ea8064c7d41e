#include "engine/draw/renderer/OffscreenScreen.h"

#include <SDL.h>
#include <epoxy/gl.h>

namespace engine {
namespace {

void makeContext() {
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_Window* window = nullptr;
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
    window = SDL_CreateWindow("", 0, 0, 16, 16, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
  }
  if (!window || !SDL_GL_CreateContext(window)) {
    throw std::runtime_error(std::string("there is no OpenGL 3.3: ") + SDL_GetError());
  }
}

}  // namespace

void useOffscreenScreen(glm::ivec2 pixels) {
  static const bool isMade = (makeContext(), true);
  static unsigned framebuffer = 0, picture = 0;
  static_cast<void>(isMade);
  if (!framebuffer) glGenFramebuffers(1, &framebuffer);
  glDeleteRenderbuffers(1, &picture);
  glGenRenderbuffers(1, &picture);
  glBindRenderbuffer(GL_RENDERBUFFER, picture);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, pixels.x, pixels.y);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, picture);
}

}  // namespace engine
