#pragma once

#include <string>
#include <vector>

#include "engine/data/Math.h"

namespace engine {

struct Resolution {
  int width = 0;
  int height = 0;
  int rate = 0;
  friend bool operator==(const Resolution&, const Resolution&) = default;
};

// The window and what the player may choose of it.
class Display {
 public:
  virtual ~Display() = default;

  virtual glm::ivec2 pixels() const = 0;  // of the picture, which dense screens have more of
  virtual std::vector<Resolution> resolutions() const = 0;       // supported ones, small to large
  virtual Resolution ownResolution() const = 0;                  // the screen's
  virtual void setResolution(const Resolution& resolution) = 0;  // keeps the full-screen state
  virtual bool isFullScreen() const = 0;
  virtual void setFullScreen(bool isFullScreen) = 0;
  virtual void setVerticalSync(bool isOn) = 0;
  virtual void setTargetFrameRate(int rate) = 0;  // -1: as the screen has it
  // How finely it draws, from 0 for the coarsest on.
  virtual int qualityCount() const { return 1; }
  virtual int quality() const { return 0; }
  virtual void setQuality(int) {}
  virtual void setCursorVisible(bool isVisible) = 0;
  virtual void setCursorLocked(bool isLocked) = 0;
};

// Remembers what it was told.
class StillDisplay final : public Display {
 public:
  glm::ivec2 size{1280, 720};
  std::vector<Resolution> supported{{1280, 720, 60}, {1920, 1080, 60}};
  Resolution own{1280, 720, 60};
  Resolution current = own;
  bool fullScreen = false;
  bool verticalSync = true;
  int targetFrameRate = -1;
  int chosenQuality = 0;
  bool cursorVisible = true;
  bool cursorLocked = false;

  glm::ivec2 pixels() const override { return size; }
  std::vector<Resolution> resolutions() const override { return supported; }
  Resolution ownResolution() const override { return own; }
  void setResolution(const Resolution& resolution) override { current = resolution; }
  bool isFullScreen() const override { return fullScreen; }
  void setFullScreen(bool isFullScreen) override { fullScreen = isFullScreen; }
  void setVerticalSync(bool isOn) override { verticalSync = isOn; }
  void setTargetFrameRate(int rate) override { targetFrameRate = rate; }
  int qualityCount() const override { return 3; }
  int quality() const override { return chosenQuality; }
  void setQuality(int level) override { chosenQuality = level; }
  void setCursorVisible(bool isVisible) override { cursorVisible = isVisible; }
  void setCursorLocked(bool isLocked) override { cursorLocked = isLocked; }
};

}  // namespace engine
