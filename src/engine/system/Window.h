#pragma once

#include "engine/system/Display.h"

struct SDL_Window;

namespace engine {

class Engine;

// The game's window, with the OpenGL context that it is drawn with. Throws a std::runtime_error
// that tells the player what is missing when it can't be opened.
class Window final : public Display {
 public:
  Window(const std::string& title, glm::ivec2 size);
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;
  ~Window();

  void takeEvents(Engine& engine);  // focus and the wish to close
  bool isSeen() const;              // neither hidden nor minimised: worth drawing
  void show();                      // what has been drawn
  void waitForNextFrame();          // by the target frame rate

  // The window system's points, y down, as pixels of the picture, y up.
  Vec2 toPixels(Vec2 point) const;

  glm::ivec2 pixels() const override;
  std::vector<Resolution> resolutions() const override;
  Resolution ownResolution() const override;
  void setResolution(const Resolution& resolution) override;
  bool isFullScreen() const override { return _fillsScreen; }
  void setFullScreen(bool isFullScreen) override;
  void setVerticalSync(bool isOn) override;
  void setTargetFrameRate(int rate) override { _targetFrameRate = rate; }
  void setCursorVisible(bool isVisible) override;
  void setCursorLocked(bool isLocked) override;

 private:
  void open(const std::string& title, glm::ivec2 size);
  void close();
  void arrange();
  void fillScreen();
  void leaveScreen();
  glm::ivec2 points() const;

  SDL_Window* _window = nullptr;
  void* _context = nullptr;
  // Several choices in one frame, as when settings are read, move the window once.
  Resolution _chosen;  // none until the player chooses one
  bool _fillsScreen = false;
  bool _isArranged = true;
  bool _waitsForScreen = false;
  int _targetFrameRate = -1;
  std::chrono::steady_clock::time_point _nextFrame;
};

}  // namespace engine
