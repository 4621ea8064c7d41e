#include "engine/system/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include <cstdlib>
#include <set>
#include <stdexcept>
#include <thread>

#include "engine/objects/Engine.h"

namespace engine {
namespace {

constexpr glm::ivec2 smallestSize{640, 360};

[[noreturn]] void fail(const std::string& what) {
  throw std::runtime_error(what + ": " + SDL_GetError());
}

// Without a screen SDL draws into the void on its own accord. That is right only when asked for.
void requireScreen() {
  const std::string driver = SDL_GetCurrentVideoDriver();
  if ((driver == "offscreen" || driver == "dummy") && !std::getenv("SDL_VIDEODRIVER")) {
    throw std::runtime_error(
        "Duskbanner needs a screen, and finds none. Start it from a desktop session "
        "(or set SDL_VIDEODRIVER=offscreen to run it unseen).");
  }
}

// At its first mistake X ends the program, with a line that tells a player nothing. While the
// window opens it goes on: what then fails is told in our own words.
class PatientX {
 public:
  PatientX() : _library(SDL_LoadObject("libX11.so.6")) {
    if (_library) _setHandler = SetHandler(SDL_LoadFunction(_library, "XSetErrorHandler"));
    if (_setHandler) _usual = _setHandler([](void*, void*) { return 0; });
  }
  ~PatientX() {
    if (_setHandler) _setHandler(_usual);
    if (_library) SDL_UnloadObject(_library);
  }
  PatientX(const PatientX&) = delete;
  PatientX& operator=(const PatientX&) = delete;

 private:
  using Handler = int (*)(void* display, void* mistake);
  using SetHandler = Handler (*)(Handler);

  void* _library;  // none where there is no X
  SetHandler _setHandler = nullptr;
  Handler _usual = nullptr;
};

int displayOf(SDL_Window* window) { return std::max(0, SDL_GetWindowDisplayIndex(window)); }

SDL_DisplayMode desktopMode(SDL_Window* window) {
  SDL_DisplayMode mode{};
  SDL_GetDesktopDisplayMode(displayOf(window), &mode);
  return mode;
}

// The middle of the window's screen, or of the first one: SDL doesn't hear that a screen has been
// switched off, but the desktop then has no room there.
int middleOf(SDL_Window* window) {
  SDL_Rect room{};
  const int display = displayOf(window);
  const bool isOn = SDL_GetDisplayUsableBounds(display, &room) == 0 && room.w > 0;
  return SDL_WINDOWPOS_CENTERED_DISPLAY(isOn ? display : 0);
}

// X keeps the place of a screen that was unplugged, and then the last one may stand beside it.
bool isLone() {
  SDL_Rect place;
  return SDL_GetNumVideoDisplays() == 1 && SDL_GetDisplayBounds(0, &place) == 0 && place.x == 0 &&
         place.y == 0;
}

// Only a lone screen takes another mode: beside a second one X may end the game and leave a screen
// dark, and under Wayland it only pretends to switch, so that clicks miss. Nor does every screen
// have the size that was chosen on another.
bool canSwitch(const SDL_DisplayMode& wanted) {
  SDL_DisplayMode found;
  return isLone() && !std::getenv("WAYLAND_DISPLAY") &&
         SDL_GetClosestDisplayMode(0, &wanted, &found);
}

}  // namespace

Window::Window(const std::string& title, glm::ivec2 size) {
  const PatientX patience;
  try {
    open(title, size);
  } catch (...) {
    close();
    throw;
  }
}

Window::~Window() { close(); }

void Window::open(const std::string& title, glm::ivec2 size) {
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("Duskbanner finds no screen");
  requireScreen();
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // software renderers then skip what is hidden
  _window =
      SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x,
                       size.y, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!_window) fail("Duskbanner can't open its window");
  _context = SDL_GL_CreateContext(_window);
  if (!_context || epoxy_gl_version() < 33) fail("Duskbanner needs OpenGL 3.3");
  SDL_SetWindowMinimumSize(_window, smallestSize.x, smallestSize.y);
  setVerticalSync(true);
}

void Window::close() {
  if (_context) SDL_GL_DeleteContext(_context);
  if (_window) SDL_DestroyWindow(_window);
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::takeEvents(Engine& engine) {
  arrange();
  SDL_PumpEvents();
  SDL_Event event;
  while (SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_FIRSTEVENT, SDL_SYSWMEVENT) > 0) {
    if (event.type == SDL_QUIT) engine.requestQuit();
    if (event.type != SDL_WINDOWEVENT) continue;
    if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) engine.setFocus(true);
    if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) engine.setFocus(false);
  }
}

void Window::show() { SDL_GL_SwapWindow(_window); }

bool Window::isSeen() const {
  return !(SDL_GetWindowFlags(_window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

void Window::waitForNextFrame() {
  using namespace std::chrono;
  int rate = _targetFrameRate;
  if (rate <= 0) {
    // The screen sets the pace, but not without vertical sync or while the window is hidden.
    if (_waitsForScreen && isSeen()) return;
    rate = std::max(desktopMode(_window).refresh_rate, 60);
  }
  std::this_thread::sleep_until(_nextFrame);
  const steady_clock::duration length = nanoseconds(1'000'000'000 / rate);
  _nextFrame = std::max(_nextFrame + length, steady_clock::now());
}

glm::ivec2 Window::points() const {
  glm::ivec2 size;
  SDL_GetWindowSize(_window, &size.x, &size.y);
  return size;
}

glm::ivec2 Window::pixels() const {
  glm::ivec2 size;
  SDL_GL_GetDrawableSize(_window, &size.x, &size.y);
  return size;
}

Vec2 Window::toPixels(Vec2 point) const {
  const Vec2 picture(pixels());
  const Vec2 scaled = point * picture / glm::max(Vec2(1), Vec2(points()));
  return {scaled.x, picture.y - scaled.y};
}

std::vector<Resolution> Window::resolutions() const {
  const auto order = [](const Resolution& a, const Resolution& b) {
    return std::tie(a.width, a.height, a.rate) < std::tie(b.width, b.height, b.rate);
  };
  std::set<Resolution, decltype(order)> found(order);
  const int display = displayOf(_window);
  for (int i = 0; i < SDL_GetNumDisplayModes(display); ++i) {
    SDL_DisplayMode mode;
    if (SDL_GetDisplayMode(display, i, &mode) != 0 || mode.w < smallestSize.x) continue;
    found.insert({mode.w, mode.h, mode.refresh_rate});
  }
  return {found.begin(), found.end()};
}

Resolution Window::ownResolution() const {
  const SDL_DisplayMode mode = desktopMode(_window);
  return {mode.w, mode.h, mode.refresh_rate};
}

void Window::setResolution(const Resolution& resolution) {
  if (resolution != std::exchange(_chosen, resolution)) _isArranged = false;
}

void Window::setFullScreen(bool isOn) {
  if (isOn != std::exchange(_fillsScreen, isOn)) _isArranged = false;
}

void Window::arrange() {
  if (std::exchange(_isArranged, true)) return;
  if (_fillsScreen) return fillScreen();
  leaveScreen();
}

// A window as large as the screen would have no room for its frame.
void Window::leaveScreen() {
  SDL_SetWindowFullscreen(_window, 0);
  const SDL_DisplayMode desktop = desktopMode(_window);
  glm::ivec2 size(_chosen.width, _chosen.height);
  if (size.x <= 0 || desktop.w <= 0) return;
  if (size.x >= desktop.w || size.y >= desktop.h) size = glm::ivec2(desktop.w, desktop.h) * 3 / 4;
  SDL_SetWindowSize(_window, size.x, size.y);
  const int middle = middleOf(_window);
  SDL_SetWindowPosition(_window, middle, middle);
}

// The screen's own mode needs no switching, so other windows stay as they are.
void Window::fillScreen() {
  const SDL_DisplayMode desktop = desktopMode(_window);
  if (desktop.w <= 0) return;  // there is no screen
  const SDL_DisplayMode wanted{0, _chosen.width, _chosen.height, _chosen.rate, nullptr};
  const bool isDesktops = wanted.w <= 0 || (wanted.w == desktop.w && wanted.h == desktop.h);
  const bool switches = !isDesktops && canSwitch(wanted);
  if (switches) SDL_SetWindowDisplayMode(_window, &wanted);
  SDL_SetWindowFullscreen(_window,
                          switches ? SDL_WINDOW_FULLSCREEN : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void Window::setVerticalSync(bool isOn) {
  _waitsForScreen = SDL_GL_SetSwapInterval(isOn ? 1 : 0) == 0 && isOn && desktopMode(_window).w > 0;
}

void Window::setCursorVisible(bool isVisible) {
  SDL_ShowCursor(isVisible ? SDL_ENABLE : SDL_DISABLE);
}

void Window::setCursorLocked(bool isLocked) {
  SDL_SetWindowMouseGrab(_window, isLocked ? SDL_TRUE : SDL_FALSE);
}

}  // namespace engine
