#include <dlfcn.h>
#include <gmock/gmock.h>

int main(int argc, char** argv) {
  // The software renderer must stay in memory, or the leak checker can't name what it holds.
  dlopen("dri/swrast_dri.so", RTLD_NOW | RTLD_GLOBAL | RTLD_NODELETE);
  testing::InitGoogleMock(&argc, argv);
  return RUN_ALL_TESTS();
}
