#include "engine/draw/renderer/SoftwareRenderer.h"

#include <dlfcn.h>
#include <epoxy/gl.h>
#include <pthread.h>

#include <atomic>
#include <ctime>
#include <string_view>

namespace {

std::atomic<bool> drawsInSoftware = false;

}  // namespace

void engine::noteSoftwareRenderer() {
  const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  const std::string_view renderer = name ? name : "";
  drawsInSoftware = renderer.starts_with("llvmpipe") || renderer.starts_with("softpipe");
}

// Where there is no graphics card, Mesa draws (seen with 22.3.6). It may free a mutex that another
// of its threads is still unlocking, which then writes into somebody else's memory, and the game
// dies. The whole program ends its mutexes by this, which waits a moment for whoever holds one.
extern "C" int pthread_mutex_destroy(pthread_mutex_t* mutex) noexcept {
  static const auto destroy =
      reinterpret_cast<decltype(&pthread_mutex_destroy)>(dlsym(RTLD_NEXT, "pthread_mutex_destroy"));
  if (!drawsInSoftware) return destroy(mutex);
  timespec soon{};
  clock_gettime(CLOCK_REALTIME, &soon);
  ++soon.tv_sec;
  if (pthread_mutex_timedlock(mutex, &soon) == 0) pthread_mutex_unlock(mutex);
  return destroy(mutex);
}
