#include "engine/system/RealMachine.h"

#include <SDL.h>
#include <epoxy/gl.h>
#include <sys/utsname.h>

#include <cstdlib>
#include <fstream>

#include "engine/system/Log.h"

namespace engine {
namespace {

std::string lineOf(const char* file) {
  std::string line;
  std::getline(std::ifstream(file), line);
  return line;
}

std::string processorName() {
  std::ifstream lines("/proc/cpuinfo");
  for (std::string line; std::getline(lines, line);) {
    if (line.starts_with("model name")) return line.substr(line.find(':') + 2);
  }
  return {};
}

std::string languageOfPlayer() {
  const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> first(SDL_GetPreferredLocales(),
                                                               &SDL_free);
  if (!first || !first->language) return "en";
  return first->country ? std::string(first->language) + "_" + first->country : first->language;
}

std::string graphics(GLenum what) {
  const GLubyte* text = glGetString(what);
  return text ? reinterpret_cast<const char*>(text) : "";
}

}  // namespace

RealMachine::RealMachine() {
  utsname system{};
  uname(&system);
  _info.deviceModel = lineOf("/sys/class/dmi/id/product_name");
  _info.deviceName = system.nodename;
  _info.deviceType = "Desktop";
  _info.operatingSystem = std::string(system.sysname) + " " + system.release;
  _info.language = languageOfPlayer();
  _info.graphicsName = graphics(GL_RENDERER);
  _info.graphicsVendor = graphics(GL_VENDOR);
  _info.graphicsVersion = graphics(GL_VERSION);
  _info.processorType = processorName();
  _info.processorCount = SDL_GetCPUCount();
  const char* frequency = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";  // kHz
  _info.processorFrequency = std::atoi(lineOf(frequency).c_str()) / 1000;
  _info.systemMemory = SDL_GetSystemRAM();
}

void RealMachine::openWebAddress(const std::string& address) {
  if (SDL_OpenURL(address.c_str()) != 0) {
    log().warning("cannot open " + address + ": " + SDL_GetError());
  }
}

}  // namespace engine
