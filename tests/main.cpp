#include <dlfcn.h>
#include <gmock/gmock.h>

// Read by the sanitizers.
extern "C" {
// Libraries that are loaded late lead the leak checker astray in the memory of threads.
const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
const char* __ubsan_default_options() { return "print_stacktrace=1"; }
// Held for good by the font library, and not by the game.
const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }
}

int main(int argc, char** argv) {
  // The software renderer must stay in memory, or the leak checker can't name what it holds.
  dlopen("dri/swrast_dri.so", RTLD_NOW | RTLD_GLOBAL | RTLD_NODELETE);
  testing::InitGoogleMock(&argc, argv);
  return RUN_ALL_TESTS();
}
