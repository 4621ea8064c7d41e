#include <dlfcn.h>
#include <gmock/gmock.h>

#include <filesystem>

// Read by the sanitizers.
extern "C" {
// Libraries that are loaded late lead the leak checker astray in the memory of threads.
const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
const char* __ubsan_default_options() { return "print_stacktrace=1"; }
// Held for good by the font library and the software renderer, not by the game.
const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:libgallium\n"; }
}

// The software renderer must stay in memory, or the leak checker can't name what it holds. It lies
// beside the libraries that load it.
void keepRenderer() {
  void* graphics = dlopen("libEGL.so.1", RTLD_NOW | RTLD_NODELETE);
  Dl_info place{};
  if (!graphics || !dladdr(dlsym(graphics, "eglInitialize"), &place)) return;
  const std::filesystem::path folder = std::filesystem::path(place.dli_fname).parent_path();
  dlopen((folder / "dri/swrast_dri.so").c_str(), RTLD_NOW | RTLD_GLOBAL | RTLD_NODELETE);
}

int main(int argc, char** argv) {
  keepRenderer();
  testing::InitGoogleMock(&argc, argv);
  return RUN_ALL_TESTS();
}
